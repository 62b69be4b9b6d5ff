#pragma once

#include <cstdint>
#include <functional>

// A kind of thing that the player has or sees. Gold, hearts and water go up and down all the time, and aren't among
// them: counters look at them by themselves.
enum class Change : uint8_t {
    Items,       // what the player has of them, and which are new
    Facilities,  // a new one, its level or grade, its worker
    Population,  // who lives here, and for how many there is room: residents, children, helpers, visitors
    Energy,      // what a resident has had of the sun, and so what they give
    Wardrobe,    // what there is to wear, who wears it, and where
    Skills,      // of the whale
    Buffs,
    Aquarium,   // its bowls, and what is in them
    Modifiers,  // they follow from all of these, and have been made anew
    Names,      // of residents, and of the whale
    Affection,  // of a resident, and its presents
    Food,       // what the kitchen has, and has made
    Quests,
    Achievements,
    Season,     // its quests and presents
    Calendars,  // how far each has come
    Events,     // which there are, and what the header tells of them
    Mail,
    Shop,  // what is for sale, and what has been bought
};

// Whoever changes something says so once, and names nobody who shows it or reckons with it:
//
//     Changes::Note(Change::Quests);
//
// Whatever it is, all open screens are redrawn late in the same frame (UIBase::OnRefresh). Some things come by the
// clock alone, such as a new day or the end of an event. Nobody has to note them, since screens also look once a
// second.
namespace Changes {
void Note(Change what);

// Is told of each at once. For what is always there: one line in a .cpp file.
//     [[maybe_unused]] const bool follows = Changes::Follow([](Change what) { … });
bool Follow(std::function<void(Change what)> follower);
}  // namespace Changes
