#pragma once

#include <algorithm>

// The first of a list whose member has that value, or null.
template<class List, class Value, class Member> auto* FindIn(List& list, const Value& value, Member member) {
    const auto found = std::ranges::find(list, value, member);
    return found == std::end(list) ? nullptr : &*found;
}
