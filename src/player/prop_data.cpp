#include "player/prop_data.h"

void PropData::Set(const PropBase& source) {
    if (const auto* data = dynamic_cast<const PropData*>(&source))
        *this = *data;
    else
        PropBase::Set(source);
}
