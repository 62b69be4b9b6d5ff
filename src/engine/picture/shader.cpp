/*
 * Compiles and links GLSL programs when they are first used, and puts off some of that work when a
 * picture has already spent too long on it. BeginPicture starts a fresh count in s_making, which
 * all shaders share. Use and UseAnyway first add the time since the last making began, so that the
 * drawing in between counts too. Use may then refuse, while UseAnyway makes the program
 * regardless. The uniform setters go through Place, which remembers locations by name.
 */
#include "engine/picture/shader.h"

#include <chrono>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include <epoxy/gl.h>

#include "engine/time.h"

namespace {
using Clock = std::chrono::steady_clock;

// What making shaders takes of a picture: from the first use of each to that of the next one, since software goes on
// making it when something is drawn.
struct Making {
    bool mayLackParts = false, isComplete = true;
    Clock::duration spent{0};
    std::optional<Clock::time_point> began = {};

    void Pause() {
        if (began) spent += Clock::now() - *began;
        began.reset();
    }
    // Spent time starts at zero, so the first shader missing from a picture still gets made and
    // each picture comes closer to being whole. With 5 ms for each, the second starts at 5 and the
    // third is refused at 10.
    bool IsOverdue() const {
        constexpr auto Most = std::chrono::milliseconds(8);
        return mayLackParts && spent > Most;
    }
};
Making s_making;

GLuint Compile(GLenum stage, const std::string& source) {
    const GLuint shader = glCreateShader(stage);
    const char* parts[] = {"#version 300 es\nprecision highp float;\nprecision highp int;\n"
                           "precision highp sampler2D;\nprecision highp sampler2DShadow;\n#line 1\n",
                           source.c_str()};
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (!compiled) {
        char words[2000] = "";
        glGetShaderInfoLog(shader, sizeof words, nullptr, words);
        throw std::runtime_error(std::string("shader: ") + words);
    }
    return shader;
}
}  // namespace

void Shader::BeginPicture(bool mayLackParts) { s_making = {.mayLackParts = mayLackParts}; }

bool Shader::IsComplete() { return s_making.isComplete; }

bool Shader::Use() {
    s_making.Pause();
    if (m_handle || !s_making.IsOverdue()) {
        UseAnyway();
        return true;
    }
    s_making.isComplete = false;
    glUseProgram(0);
    return false;
}

void Shader::UseAnyway() {
    s_making.Pause();
    if (!m_handle) {
        s_making.began = Clock::now();
        const GLuint vertex = Compile(GL_VERTEX_SHADER, m_vertex);
        const GLuint fragment = Compile(GL_FRAGMENT_SHADER, m_fragment);
        const GLuint program = glCreateProgram();
        glAttachShader(program, vertex);
        glAttachShader(program, fragment);
        glLinkProgram(program);
        // Attached shaders are only marked here; GL frees them together with the program.
        glDeleteShader(vertex);
        glDeleteShader(fragment);
        GLint linked = 0;
        glGetProgramiv(program, GL_LINK_STATUS, &linked);
        if (!linked) {
            char words[2000] = "";
            glGetProgramInfoLog(program, sizeof words, nullptr, words);
            throw std::runtime_error(std::string("shader: ") + words);
        }
        // Set only after linking, so a shader that failed is compiled again at its next use.
        m_handle = program;
    }
    glUseProgram(m_handle);
}

int Shader::Place(std::string_view name) {
    if (!m_handle) return -1;
    for (const auto& [known, place] : m_places)
        if (known == name) return place;
    std::string text(name);
    const int place = glGetUniformLocation(m_handle, text.c_str());
    // A location of -1 is remembered as well, so a uniform that the compiler left out is looked up
    // once.
    m_places.emplace_back(std::move(text), place);
    return place;
}

void Shader::Set(std::string_view name, int value) { glUniform1i(Place(name), value); }
void Shader::Set(std::string_view name, float value) { glUniform1f(Place(name), value); }
void Shader::Set(std::string_view name, const glm::vec2& value) { glUniform2fv(Place(name), 1, &value.x); }
void Shader::Set(std::string_view name, const glm::vec3& value) { glUniform3fv(Place(name), 1, &value.x); }
void Shader::Set(std::string_view name, const glm::vec4& value) { glUniform4fv(Place(name), 1, &value.x); }
void Shader::Set(std::string_view name, const glm::mat4& value) {
    glUniformMatrix4fv(Place(name), 1, GL_FALSE, &value[0][0]);
}
void Shader::SetTime() {
    // 40π seconds is about 125.7. A factor of 0.35 makes 14π of it, seven full turns, so the sine
    // goes on without a jump.
    constexpr double Round = 40 * std::numbers::pi;
    Set("uTime", static_cast<float>(std::fmod(Time::Now(), Round)));
}
