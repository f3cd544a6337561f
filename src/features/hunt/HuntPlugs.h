/*
 * Declares the call that connects the slot hunt to lobby and machines.
 */
#pragma once

void PlugHunt();
