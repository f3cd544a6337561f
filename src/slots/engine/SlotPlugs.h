// Answers what the rooms below ask about the open machine.
#pragma once

void PlugSlots();
