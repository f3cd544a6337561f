#include "Prelude.h"
