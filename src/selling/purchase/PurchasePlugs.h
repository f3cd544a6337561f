/*
 * Declares the call that connects purchases to the startup and the header.
 */
#pragma once

void PlugPurchase();
