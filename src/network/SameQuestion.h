// Whether two records ask the server the same. What is new with each attempt doesn't count.
#pragma once

#include <string>

#include "records/convertableObjects.h"

std::string TextOfQuestion(convertableObjects& record);
bool IsSameQuestion(convertableObjects& one, convertableObjects& other);
