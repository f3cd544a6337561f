// A bonus game stands still until the server has answered. Where no button shows that it waits, since it asks by itself
// or has picks of another kind, a late answer brings a sign in the middle of the screen.
#pragma once

#include <memory>

namespace http {
class HttpRequestBase;
}

void ShowWaitInMachine(const std::shared_ptr<http::HttpRequestBase>& question);
