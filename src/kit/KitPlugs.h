/*
 * Connects the kit to the slots and events of other modules.
 */
#pragma once

void PlugKit();
