// The pop-ups that tell the player of a slow or lost connection.
#pragma once

#include <memory>

namespace http {

class HttpRequestBase;

// Each opens after so many seconds when the request has not ended by then. While one is put off, further requests
// don't put off another.
void ShowPopupIfRequestTakeSomeTime(const std::shared_ptr<HttpRequestBase>& request, double delay);
void ShowNetworkErrorPopup(const std::shared_ptr<HttpRequestBase>& request, double delay);
void OpenNetworkErrorPopup(const HttpRequestBase& request);  // at once, whatever was put off

void TellOfLostConnection();  // the same for what is no question to the game's server, or of a full device
bool TellOfFullDevice();      // when that is why the last package hasn't come
void KillSlowPopup();
void KillLostConnectionPopup();
void EndLostConnectionPopup();  // an answer has come; why a tap has just led nowhere can still be read

}  // namespace http
