#include "foundation/prelude.h"
