#pragma once

#include <string>

#include "engine/replaceable.h"

// What was copied last, here or in another program of the device.
class Clipboard : public Replaceable<Clipboard> {
public:
    virtual ~Clipboard() = default;
    virtual void Copy(const std::string& text) = 0;
    virtual std::string Text() const = 0;

    static Clipboard& Instance();
};
