/*
 * Declares the call that connects the rewards to their events.
 */
#pragma once

void PlugRewards();
