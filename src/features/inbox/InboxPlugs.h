// How the inbox joins the game.
#pragma once

void PlugInbox();
