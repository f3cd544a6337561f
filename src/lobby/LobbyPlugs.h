/*
 * Declares the call that fills the hooks for the lobby.
 */
#pragma once

void PlugLobby();
