// Gives the rooms below the services what they ask of them. The application calls this once, when it starts.
#pragma once

void PlugServices();
