/*
 * Declares a single free function without arguments or result.
 */
#pragma once

void PlugStore();
