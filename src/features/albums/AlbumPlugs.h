// The album's ways in, and its prizes.
#pragma once

void PlugAlbums();
