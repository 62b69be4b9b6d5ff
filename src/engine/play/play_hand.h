#pragma once

#include <functional>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include <glm/glm.hpp>

#include "engine/full_disk.h"
#include "engine/play/play_result.h"
#include "engine/reminders.h"
#include "engine/words.h"

class SceneObject;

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
    // Something that invites to a tap; without a target it is the back key. Once tapped, it is left alone for so long.
    struct Wish {
        SceneObject* target = nullptr;
        double restSeconds = 0;
        bool isList = false;   // is drawn up instead, to see what comes below
        bool repeats = false;  // does more while the finger stays
    };
    // Where the game itself shows the player what to do, in pixels of the picture.
    struct Request {
        glm::vec2 place{0};
        bool isHeld = false;  // the finger stays down
    };
    struct Life {
        std::function<std::vector<Wish>()> wishes;         // all there are now, the strongest first
        std::function<std::vector<std::string>()> gained;  // what the player has come to so far, in words
        std::function<std::optional<Request>()> request;
        std::function<std::string()> complaint;  // what is shown and makes no sense to them; mostly nothing
    };
    // How it lets one frame pass, and what only the game knows (application.h).
    explicit PlayHand(std::function<void()> frame, Opener open = {}, Entrance entrance = {}, Services services = {},
                      Life life = {})
        : m_frame(std::move(frame)), m_open(std::move(open)), m_entrance(std::move(entrance)),
          m_services(std::move(services)), m_life(std::move(life)) {}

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

    // Takes the place at the start of the words off them: two numbers, or the name of something that can be reached
    // or, after "beside", has ground beside it.
    PlayResult TakePlace(Words& words, glm::vec2& place);
    PlayResult ExpectReminder(const std::string& part);
    void Press(glm::vec2 from, glm::vec2 to, double seconds);
    void Pass(double seconds);
    void Use(SceneObject& object, glm::vec2 place);
    std::string FollowWish();
    PlayResult Understand();
    void Obey(const Request& request, bool twice);
    void LookAround();

    std::function<void()> m_frame;
    Opener m_open;
    Entrance m_entrance;
    Services m_services;
    Life m_life;
    std::map<const SceneObject*, double> m_resting;  // what it has tapped while it lived there, and until when
    int m_looks = 0;
    std::optional<FullDisk> m_fullDisk;
    std::vector<Reminders::Reminder> m_reminders;  // that were planned when the player left the game last
};
