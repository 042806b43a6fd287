#include "engine/codec/random_id.h"

#include <random>

namespace engine {

std::string RandomId()
{
    std::random_device source;
    std::string id = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    for (char& place : id) {
        if (place == 'x')
            place = "0123456789abcdef"[source() % 16];
        else if (place == 'y')
            place = "89ab"[source() % 4];
    }
    return id;
}

} // namespace engine
