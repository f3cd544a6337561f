/*
 * Declares the one call that connects offers to their callers.
 */
#pragma once

void PlugOffers();
