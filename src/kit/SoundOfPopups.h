// Most pop-ups bring a sound of their own. The others come up with a quiet one.
#pragma once

void ListenToPopup();  // it has just come up
