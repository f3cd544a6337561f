// How the lounge joins the game.
#pragma once

void PlugLounge();
