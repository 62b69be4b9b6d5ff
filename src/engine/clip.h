#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/reflect.h"

// How a clip goes on after its last key.
enum class Wrap : uint8_t {
    Once,  // ends; what it moved stays where it is
    Loop,
    PingPong,      // there and back
    ClampForever,  // holds its last pose: it reaches the normalised time 1 and stays on
};

// One property over time. Its object is found by name below the clip player's (SceneObject::Find), so one clip fits
// every model with the same joint names; an empty name is the player's object itself.
struct ClipTrack {
    enum class Between : uint8_t { Linear, Step, Smooth };  // Smooth: eased from each key to the next

    std::string target;
    std::string property;  // see animated_property.h
    Between between = Between::Linear;
    int width = 1;              // numbers a key: 3 for a position, 4 for a rotation
    std::vector<float> times;   // ascending
    std::vector<float> values;  // width for each time

    // The value at that time. The cursor remembers where the last call stood in the keys: keep one for each walk.
    glm::vec4 Sample(float time, size_t& cursor) const;
};

// Calls an operation of a component on the clip player's object by name (operation.h).
struct ClipEvent {
    float time = 0;
    std::string operation;
    std::string argument;  // a text, a whole number, or nothing
};

// An animation of an object and what is below it. A resource: text files in assets/ ("Animation/Door.clip"), or made
// from the animations of a .glb. Text, one thing a line:
//
//     length 0.5                              # otherwise: up to the last key
//     wrap loop                               # once, loop, pingpong, clamp
//     0.4  call PlaySFX 2                     # an event
//     Panel/Icon position smooth              # a track: object (. for the player's own), property, way between keys
//       0    0, 0, 0
//       0.5  0, 40, 0
//     Lamp rotation                           # written in degrees about x, y and z
//       0    0, 90, 0
struct Clip {
    std::string name;
    float length = 0;
    Wrap wrap = Wrap::Once;
    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;

    float LastTime() const;  // of its keys and events

    // Answers the mistake, with its line, when the text is no clip.
    static bool Read(std::string_view text, Clip& clip, std::string& mistake);
};
