// How the slot room joins the game.
#pragma once

void PlugSlotRoom();
