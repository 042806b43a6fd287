/*
 * Fills a UUID pattern from the id stream; y takes 8 to b because its top two bits are fixed.
 */
#include "engine/codec/random_id.h"

#include "engine/base/random.h"

namespace engine {

std::string RandomId()
{
    std::string id = "xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    for (char& place : id) {
        if (place == 'x')
            place = "0123456789abcdef"[RandomBits() % 16];
        else if (place == 'y')
            place = "89ab"[RandomBits() % 4];
    }
    return id;
}

} // namespace engine
