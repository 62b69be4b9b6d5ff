#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include <glm/glm.hpp>

// A program for the graphics card, in GLSL ES 3.00 without the #version line (floats are highp). It is compiled when it
// is first used, so it can be a static of the file that draws with it. A mistake in it throws with the compiler's
// words.
class Shader {
public:
    Shader(std::string vertex, std::string fragment) : m_vertex(std::move(vertex)), m_fragment(std::move(fragment)) {}
    Shader(const Shader&) = delete;
    Shader& operator=(const Shader&) = delete;

    // Everything drawn from here on is drawn with it. Answers false when nothing is, since making it would take too
    // long for this picture. Needs an open Device.
    bool Use();

    // To make one takes long without a graphics card. A picture that something moves in needn't wait for all: it may
    // lack what is drawn with the others until one of the next.
    static void BeginPicture(bool mayLackParts);
    void UseAnyway();          // what nothing at all would be seen without
    static bool IsComplete();  // the last picture lacked nothing

    // Sets a uniform of the shader in use; one that the compiler left out is ignored.
    void Set(std::string_view name, int value);
    void Set(std::string_view name, float value);
    void Set(std::string_view name, const glm::vec2& value);
    void Set(std::string_view name, const glm::vec3& value);
    void Set(std::string_view name, const glm::vec4& value);
    void Set(std::string_view name, const glm::mat4& value);
    // "uTime", the seconds by which things swing: sin(uTime * 0.35). Their factors are whole steps of 0.05, or they
    // jump every two minutes, when it begins anew: a float can't count for days.
    void SetTime();

private:
    int Place(std::string_view name);

    std::string m_vertex;
    std::string m_fragment;
    uint32_t m_handle = 0;
    std::vector<std::pair<std::string, int>> m_places;
};
