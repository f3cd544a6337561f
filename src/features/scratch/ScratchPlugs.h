/*
 * Declares the one call that connects scratch cards to the program.
 */
#pragma once

void PlugScratch();
