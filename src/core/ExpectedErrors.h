// While one of these lives, whatever fails does so on purpose: the log takes errors for remarks.
#pragma once

#include "core/Meanwhile.h"

class ExpectedErrors : public Meanwhile<ExpectedErrors> {};
