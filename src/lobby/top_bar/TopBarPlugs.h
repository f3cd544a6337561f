#pragma once

// What the top bar's buttons and hints answer to the rooms below.
void PlugTopBar();
