#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include <glm/glm.hpp>

#include "engine/play/play_finger.h"
#include "engine/play/play_result.h"

class SceneObject;

// A player who finds their own way: taps what the game invites to or shows them, and looks around when nothing does.
class CuriousPlayer {
public:
    // Something that invites to a tap; without a target it is the back key. Once tapped, it is left alone for so long.
    struct Wish {
        SceneObject* target = nullptr;
        double restSeconds = 0;
        bool isList = false;   // is drawn up instead, to see what comes below
        bool repeats = false;  // does more while the finger stays
    };
    // Where the game itself shows the player what to do, in pixels of the picture.
    struct Request {
        enum class Kind : uint8_t { Hand, Page, OnlyWay, Question };  // a question is whether to leave the game
        glm::vec2 place{0};
        Kind kind = Kind::Hand;
        bool isHeld = false;  // the finger stays down
    };
    // What only the game knows.
    struct Life {
        std::function<std::vector<Wish>()> wishes;         // all there are now, the strongest first
        std::function<std::vector<std::string>()> gained;  // what the player has come to so far, in words
        std::function<std::optional<Request>()> request;
        std::function<bool()> isFree;            // whether they can turn to whatever they like
        std::function<std::string()> complaint;  // what is shown and makes no sense to them; mostly nothing
        std::function<std::string()> page;       // the one that explains something unasked; mostly none
        std::function<PlayResult()> looksAgain;  // whether what is open is still true; they do so once a minute
    };
    CuriousPlayer(PlayFinger finger, Life life) : m_finger(std::move(finger)), m_life(std::move(life)) {}

    // Says what came of it when, and what was tapped. Fails when nothing invites to a tap for a minute, when something
    // makes no sense, and when they come to nothing for longer than their patience.
    PlayResult Live(double seconds, std::optional<double> patience = {});
    // Does what the game shows until that is over, or else one thing. Fails when it shows nothing for half a minute.
    PlayResult Follow(bool twice, const std::function<bool()>& isOver);
    // What the game shows them to do now.
    std::optional<Request> Asked() const { return m_life.request ? m_life.request() : std::nullopt; }
    bool ObeyOnce();  // false when it shows nothing
    bool IsFree() const { return m_life.isFree && m_life.isFree(); }
    // Whether what is shown makes sense.
    PlayResult Understand();
    // Says how free they have been so far. Fails when more taps than that were "led" by a hand, turned "pages" that
    // explain something, or were "bound": those before the first quarter of a minute of their own.
    PlayResult ExpectAtMost(int count, std::string_view kind) const;

private:
    std::string FollowWish();
    void Obey(const Request& request, bool twice);
    void Count(std::optional<Request::Kind> asked);
    void LookAround();

    PlayFinger m_finger;
    Life m_life;
    std::map<int32_t, double> m_resting;  // the ids of what they have tapped, and until when; 0 is the back key
    int m_looks = 0;
    double m_lookedAgain = 0;
    int m_taps = 0, m_led = 0, m_pages = 0, m_bound = 0;
    std::optional<double> m_freeSince;
    bool m_hasBeenFree = false;
};
