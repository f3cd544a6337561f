#pragma once

#include "core/log.h"

// False when the step has thrown. The complaint is then logged, with {0} for who tried and {1} for the failure.
template <class Step>
bool Attempt(std::string_view complaint, std::string_view who, const Step& step) {
  try {
    step();
    return true;
  } catch (const std::exception& error) {
    log::Error(complaint, who, ExceptionText(error));
    return false;
  }
}
