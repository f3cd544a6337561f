// Gives the rooms below what they ask of the content packages. The application calls this once, when it starts.
#pragma once

void PlugPackages();
