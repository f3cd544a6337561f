/*
 * Declares the single call that connects the sales to the game.
 */
#pragma once

void PlugSales();
