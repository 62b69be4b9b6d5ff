#pragma once

#include <functional>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include <glm/glm.hpp>

#include "engine/full_disk.h"
#include "engine/play/curious_player.h"
#include "engine/play/page_times.h"
#include "engine/play/play_ear.h"
#include "engine/play/play_finger.h"
#include "engine/play/play_result.h"
#include "engine/reminders.h"
#include "engine/words.h"

// The player of a play, in the game's process: does the lines that a player could do, with fingers and keys, and looks
// at what is there. It sees and reaches no more than a player would.
class PlayHand {
public:
    using Opener = std::function<bool(const std::string& screen, const std::string& text)>;
    // How a player gets from the title into the game who only wants to get there.
    struct Entrance {
        std::vector<std::string> controls;  // are tapped whenever they can be reached, the first one first
        std::function<bool()> isIn;         // once none of them can
        std::string stays;                  // the control that says no when the back key asks whether to leave the game
    };
    // What the device brings along and plays can rule, by the first word of their lines: it gets the others.
    using Services = std::map<std::string, std::function<PlayResult(std::span<const std::string> words)>>;
    // How it lets one frame pass, and what only the game knows (application.h).
    explicit PlayHand(std::function<void()> frame, Opener open = {}, Entrance entrance = {}, Services services = {},
                      CuriousPlayer::Life life = {})
        : m_frame([this, frame = std::move(frame), page = life.page] {
              frame();
              if (page) m_pages.See(page());
          }),
          m_finger(m_frame), m_curious(m_finger, std::move(life)), m_open(std::move(open)),
          m_entrance(std::move(entrance)), m_services(std::move(services)) {}
    PlayHand(const PlayHand&) = delete;
    PlayHand& operator=(const PlayHand&) = delete;

    // Lets the scenes under way be loaded.
    void Begin();
    PlayResult Do(const std::string& line);

private:
    using Words = std::span<const Word>;
    struct Command;
    static const std::vector<Command>& Commands();

    PlayResult Tap(Words words);
    PlayResult Hold(Words words);
    PlayResult Drag(Words words);
    PlayResult Pinch(Words words);
    PlayResult Back(Words words);
    PlayResult Type(Words words);
    PlayResult Enter(Words words);
    PlayResult Wait(Words words);
    PlayResult Live(Words words);
    PlayResult Follow(Words words);
    PlayResult Fidget(Words words);
    PlayResult GoHome(Words words);
    PlayResult WaitUntil(Words words);
    PlayResult Expect(Words words);
    PlayResult Pause(Words words);
    PlayResult Shot(Words words);
    PlayResult Tree(Words words);
    PlayResult Say(Words words);
    PlayResult Open(Words words);
    PlayResult Screen(Words words);
    PlayResult Notch(Words words);
    PlayResult TurnNetwork(Words words);
    PlayResult FillDisk(Words words);
    PlayResult Listen(Words words);
    PlayResult TellHeard(Words words);

    // Takes the place at the start of the words off them: two numbers, or the name of something that can be reached
    // or, after "beside", has ground beside it.
    PlayResult TakePlace(Words& words, glm::vec2& place);
    void Leave(double seconds);  // the game, and return
    std::string TapWayIn();
    PlayResult ExpectReminder(const std::string& part);
    PlayResult ExpectSound(Words words);

    std::function<void()> m_frame;
    PlayFinger m_finger;
    CuriousPlayer m_curious;
    PageTimes m_pages;
    Opener m_open;
    Entrance m_entrance;
    Services m_services;
    std::optional<FullDisk> m_fullDisk;
    std::optional<PlayEar> m_ear;
    std::vector<Reminders::Reminder> m_reminders;  // that were planned when the player left the game last
};
