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

// The loudspeaker. Until it plays, and on machines without one, everything plays silently on the game's clock, so that
// "is it still playing" is right everywhere and exact in plays.
namespace Sound {
constexpr int Rate = 44100;  // samples a second, of each channel

// Plays through the player's present output as soon as there is one, and goes over to another by itself when that
// changes, or comes back. Nobody waits for a sound server that hangs. Calls `missing` when it finds none at first.
void Open(std::function<void()> missing = {});
void Close();
// Whether the loudspeaker plays at this moment.
bool IsHeard();

// The group of that name, made when it is first asked for.
SoundGroup& Group(std::string_view name);

// Called when the loudspeaker begins to play: through its first output, another than before, or one that was gone.
void SetOutputListener(std::function<void()> listener);

// Hears from now on all that is played, on the game's clock where there is no loudspeaker. Null: nobody does.
void SetEar(Ear* ear);

// For the parts of the engine that play something.
Mixer& TheMixer();
}  // namespace Sound
