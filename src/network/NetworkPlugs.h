// Gives the rooms below the network what they ask of it. The application calls this once, when it starts.
#pragma once

void PlugNetwork();
