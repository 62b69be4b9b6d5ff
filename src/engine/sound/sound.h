#pragma once

#include <functional>
#include <string>
#include <string_view>

class Ear;
class Mixer;

// A part of all sound that has a volume of its own.
class SoundGroup {
public:
    explicit SoundGroup(std::string_view name) : m_name(name) {}
    const std::string& Name() const { return m_name; }
    float Volume() const { return m_volume; }
    void SetVolume(float volume) { m_volume = volume; }

private:
    std::string m_name;
    float m_volume = 1;
};

// The loudspeaker. Until it is opened, and on machines without one, everything plays silently on the game's clock, so
// that "is it still playing" is right everywhere and exact in plays.
namespace Sound {
constexpr int Rate = 44100;  // samples a second, of each channel

// Opens the player's present output, and goes over to another by itself when that changes, or comes back. False: there
// is none, and it stays silent.
bool Open();
void Close();
bool IsOpen();

// The group of that name, made when it is first asked for.
SoundGroup& Group(std::string_view name);

// Called when it plays through another output than before, or through one that was gone.
void SetOutputListener(std::function<void()> listener);

// Hears from now on all that is played, on the game's clock where there is no loudspeaker. Null: nobody does.
void SetEar(Ear* ear);

// For the parts of the engine that play something.
Mixer& TheMixer();
}  // namespace Sound
