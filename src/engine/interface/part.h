#pragma once

#include "engine/component_type.h"
#include "engine/interface/brush.h"
#include "engine/interface/fingerprint.h"

// A component that takes part in laying out and drawing a canvas.
class InterfacePart : public Component {
public:
    // Everything that its look depends on; see Fingerprint.
    virtual void AddTo(Fingerprint& print) const = 0;

    // Changes what holds for its object and all below it, or only for what lies below.
    virtual void Enter(Brush::Context&, const Area& /*own*/) const {}
    virtual void EnterChildren(Brush::Context&, const Area& /*own*/) const {}
    virtual void Draw(Brush&, const Area& /*own*/) const {}
    // Whether its object stops a touch there (in its own space).
    virtual bool TakesTouch(glm::vec2 /*at*/, const Area& /*own*/) const { return false; }

    // The size of what it shows when it may be that wide (0: as wide as it likes); below 0 when that says nothing.
    virtual glm::vec2 ContentSize(float /*width*/) const { return glm::vec2(-1); }
    // Whether it has something of its own to say: words, a picture.
    virtual bool HasContent() const { return false; }
};

// In a class that derives from InterfacePart: its look follows from its FIELDS and the values named here.
#define LOOKS_FOLLOW_FIELDS(...)                                                                                       \
    void AddTo(Fingerprint& print) const override {                                                                    \
        print.AddFields(*this);                                                                                        \
        [&]([[maybe_unused]] const auto&... more) { (print.Add(more), ...); }(__VA_ARGS__);                            \
    }
