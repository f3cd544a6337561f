// What is shown while one of these lives is nothing that the player has tapped for.
#pragma once

#include "core/Meanwhile.h"

class ComesByItself : public Meanwhile<ComesByItself> {
  using Meanwhile::Meanwhile;
};
