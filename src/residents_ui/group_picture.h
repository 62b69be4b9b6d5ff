#pragma once

#include <string>
#include <vector>

#include "engine/ref.h"

class CeremonyPreset;
class CharacterModel;

// Favourites who come to a resident's side for a picture, and how all of them stand.
class GroupPicture {
public:
    // Whoever leads them has to do without them.
    void Call(CharacterModel& host, const std::vector<std::string>& guests);
    bool IsEmpty() const { return m_guests.empty(); }
    void Rearrange();
    const char* Icon() const;  // of how they stand
    // Everybody goes on with what they did.
    void Dismiss();

private:
    void Arrange(size_t arrangement);

    Ref<CharacterModel> m_host;
    std::vector<Ref<CharacterModel>> m_guests;
    Ref<CeremonyPreset> m_preset;
    size_t m_arrangement = 0;
    size_t m_next = 1;  // also for the next group
};
