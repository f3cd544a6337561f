/*
 * Declares the function that registers the tournaments' buttons, panel and hooks.
 */
#pragma once

void PlugTournaments();
