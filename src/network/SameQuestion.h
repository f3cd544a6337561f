// Whether two records ask the server the same. What is new with each attempt doesn't count.
#pragma once

#include "records/convertableObjects.h"

bool IsSameQuestion(convertableObjects& one, convertableObjects& other);
