/*
 * Carries out a play line by line. Do splits a line, looks up its first word among the commands
 * and then among the services, and hands over the rest as a view, which commands shorten as they
 * understand it. Names go through FindForPlay, touches through m_finger, and expectations of
 * objects through Check, which until, follow and home share. Time passes by frames, so what waits
 * for an object searches for it anew after each one, since objects may come and go in between.
 */
#include "engine/play/play_hand.h"

#include <filesystem>
#include <fmt/core.h>

#include "engine/eased_animation.h"
#include "engine/input.h"
#include "engine/interface/interface.h"
#include "engine/interface/rect.h"
#include "engine/interface/world_anchor.h"
#include "engine/net/network.h"
#include "engine/picture/device.h"
#include "engine/picture/picture.h"
#include "engine/play/object_search.h"
#include "engine/play/pace.h"
#include "engine/play/play_notes.h"
#include "engine/play/play_senses.h"
#include "engine/play/restless_fingers.h"
#include "engine/scene.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
using Phase = Input::Touch::Phase;

// For until without a within of its own, and for enter as a whole.
constexpr double PatienceSeconds = 60;
// For places to touch when the line has no within, and for a screen that open brings up. At 30
// frames a second these are 300 frames.
constexpr double ViewSeconds = 10;

std::string Quoted(const std::string& text) { return '"' + text + '"'; }

// Failure takes first what was wanted and then what came instead; here the usage is what was
// wanted.
PlayResult NotUnderstood(const char* usage) { return PlayResult::Failure(usage, "a line that I don't understand"); }

PlayResult NotThere(const std::string& name) { return PlayResult::Failure(name, "nothing of that name"); }

// One expectation: its words without "expect", of an object that is there or not.
PlayResult Check(std::span<const Word> words) {
    // Quotes turn the word into a name: no Bed wants nothing shown under Bed, while a quoted "no"
    // with a second word is about an object called no.
    const bool wantsNone = words.size() == 2 && words[0].text == "no" && !words[0].quoted;
    // There must be at least one word; callers see to it before they ask.
    const std::string& name = words[wantsNone ? 1 : 0].text;
    const std::vector<SceneObject*> found = FindForPlay(name);
    std::string why;
    if (wantsNone) {
        for (SceneObject* object : found)
            if (PlaySenses::IsShown(*object, why)) return PlayResult::Failure("no " + name, object->Path());
        return {};
    }
    // A bare second word chooses the kind of expectation. A quoted one leaves this empty, so that
    // a text like "on" is compared as text.
    const std::string what = words.size() > 1 && !words[1].quoted ? words[1].text : "";
    int count = 0;
    if (what == "count" && words.size() == 3 && ReadNumber(words[2].text, count)) {
        // When one object is found and Interface can count what it holds, that number is used.
        // Otherwise the shown objects of the name are counted, so three Beds of which one is
        // hidden make 2, and no Bed at all makes 0.
        std::optional<int> rows = found.size() == 1 ? Interface::CountOf(found[0]) : std::nullopt;
        if (!rows) rows = std::ranges::count_if(found, [&](auto* each) { return PlaySenses::IsShown(*each, why); });
        return *rows == count ? PlayResult() : PlayResult::Failure(words[2].text, std::to_string(*rows));
    }

    // Stands after no and count, which can both hold with nothing found. All that follows looks at
    // the first object alone.
    if (found.empty()) return NotThere(name);
    SceneObject& object = *found[0];
    if (!PlaySenses::IsShown(object, why)) return PlayResult::Failure(name, why);
    if (words.size() == 1) return {};
    if (words.size() == 2 && words[1].quoted) {
        const std::string text = Interface::TextOf(&object);
        return text == words[1].text ? PlayResult() : PlayResult::Failure(Quoted(words[1].text), Quoted(text));
    }
    if (what == "~" && words.size() == 3) {
        const std::string text = Interface::TextOf(&object);
        if (text.find(words[2].text) != std::string::npos) return {};
        return PlayResult::Failure("a text with " + Quoted(words[2].text), Quoted(text));
    }
    if ((what == "above" || what == "below") && words.size() == 3) {
        const std::string text = Interface::TextOf(&object);
        const std::optional<double> is = AmountIn(text), limit = AmountIn(words[2].text);
        // Both texts must have an amount in them, and equal amounts fail either way: 50 is neither
        // above 50 nor below it.
        if (is && limit && (what == "above" ? *is > *limit : *is < *limit)) return {};
        return PlayResult::Failure(what + " " + words[2].text, Quoted(text));
    }
    if ((what == "on" || what == "off") && words.size() == 2) {
        const char* const is = Interface::IsOn(&object) ? "on" : "off";
        return what == is ? PlayResult() : PlayResult::Failure(what, is);
    }
    float fill = 0;
    if (what == "fill" && words.size() == 3 && ReadNumber(words[2].text, fill)) {
        const std::optional<float> is = Interface::FillOf(&object);
        if (!is) return PlayResult::Failure("a gauge", object.Path() + ", which has nothing to fill");
        // Leaves room for rounding to two digits: for 0.5, a gauge at 0.496 passes and one at 0.49
        // doesn't.
        return std::abs(*is - fill) < 0.005f
                   ? PlayResult()
                   : PlayResult::Failure("fill " + words[2].text, fmt::format("fill {:.2f}", *is));
    }
    return NotUnderstood("NAME, no NAME, or NAME and one of: \"TEXT\", ~ \"PART\", above or below AMOUNT, on, off, "
                         "fill SHARE, count NUMBER");
}

// A thing of the world, or what floats over one.
bool MovesWithTheWorld(const SceneObject* object) {
    return !object->Get<Rect>() || object->GetInParents<WorldAnchor>();
}

// Animations with another id don't count, so one that runs on and on holds no play up.
bool IsShowPlaying(const EasedAnimation* each) { return each->IsPlaying() && each->AnimationId() == "Show"; }

// A sheet carries its controls along while it rises.
bool IsRising(const SceneObject* object) {
    // Climbs from the object to the root: a button counts as rising while the panel that holds it
    // plays its Show, though nothing is animated on the button itself.
    for (; object; object = object->Parent())
        for (const auto& each : object->Components())
            if (const auto* animation = dynamic_cast<const EasedAnimation*>(each.get()))
                if (IsShowPlaying(animation)) return true;
    return false;
}

// The screen, or anything on it.
bool IsAppearing(SceneObject* screen) {
    // Looks down the tree, where IsRising looks up, so one late part keeps the whole screen
    // appearing.
    return std::ranges::any_of(screen->GetAllInChildren<EasedAnimation>(), &IsShowPlaying);
}

// Where a finger reaches one of them: the first that it can.
PlayResult FindPlace(const std::string& name, const std::vector<SceneObject*>& found, bool isBeside, glm::vec2& place) {
    if (found.empty()) return NotThere(name);
    std::string first;
    for (SceneObject* each : found) {
        std::string why;
        const auto reached = isBeside ? PlaySenses::PlaceBeside(*each, why) : PlaySenses::PlaceToTouch(*each, why);
        if (reached) {
            place = *reached;
            return {};
        }
        // The reason of the first object is the one to tell, as it is the one that a name means
        // before the others.
        if (first.empty()) first = why;
    }
    return PlayResult::Failure("to reach " + name, first);
}

// Wants exactly as many words as numbers, so the size of the span that a command passes says how
// many it takes. Numbers before a bad word are already written when this fails.
bool ReadNumbers(std::span<const Word> words, std::span<double> numbers) {
    if (words.size() != numbers.size()) return false;
    for (size_t i = 0; i < words.size(); ++i)
        if (words[i].quoted || !ReadNumber(words[i].text, numbers[i])) return false;
    return true;
}

// What a line says at its end: "within 5".
std::optional<double> TakePatience(std::span<const Word>& words) {
    double seconds[1];
    // Three words at least, so that something is left to be patient about: Bed within 5 becomes
    // Bed and 5, while within 5 alone stays as it is.
    if (words.size() < 3 || words[words.size() - 2].text != "within" || !ReadNumbers(words.last(1), seconds)) return {};
    words = words.first(words.size() - 2);
    return seconds[0];
}
}  // namespace

// A word of a play and the method that runs it, which gets the words after it.
struct PlayHand::Command {
    const char* name;
    PlayResult (PlayHand::*run)(Words words);
};

const std::vector<PlayHand::Command>& PlayHand::Commands() {
    // Made once, at the first call. An unknown word is answered with these names in this order.
    static const std::vector<Command> commands{
        {"tap", &PlayHand::Tap},        {"hold", &PlayHand::Hold},       {"drag", &PlayHand::Drag},
        {"pinch", &PlayHand::Pinch},    {"back", &PlayHand::Back},       {"type", &PlayHand::Type},
        {"wait", &PlayHand::Wait},      {"until", &PlayHand::WaitUntil}, {"expect", &PlayHand::Expect},
        {"pause", &PlayHand::Pause},    {"shot", &PlayHand::Shot},       {"tree", &PlayHand::Tree},
        {"say", &PlayHand::Say},        {"open", &PlayHand::Open},       {"enter", &PlayHand::Enter},
        {"screen", &PlayHand::Screen},  {"notch", &PlayHand::Notch},     {"network", &PlayHand::TurnNetwork},
        {"live", &PlayHand::Live},      {"fidget", &PlayHand::Fidget},   {"follow", &PlayHand::Follow},
        {"home", &PlayHand::GoHome},    {"disk", &PlayHand::FillDisk},   {"listen", &PlayHand::Listen},
        {"heard", &PlayHand::TellHeard}};
    return commands;
}

PlayResult PlayHand::Do(const std::string& line) {
    // The line must have a word in it, as the first is read at once. The words live until Do
    // returns, and commands see them through a span.
    const std::vector<Word> words = SplitWords(line);
    const auto& commands = Commands();
    const auto command = std::ranges::find(commands, words[0].text, [](const Command& each) { return each.name; });
    if (command != commands.end()) return (this->*command->run)(Words(words).subspan(1));
    // Commands come first, so a service of the same name isn't reached. Services get plain texts
    // and can't tell whether a word was quoted.
    if (const auto service = m_services.find(words[0].text); service != m_services.end()) {
        std::vector<std::string> rest;
        for (const Word& word : Words(words).subspan(1)) rest.push_back(word.text);
        return service->second(rest);
    }
    std::string known;
    for (const Command& each : commands) known += std::string(each.name) + ", ";
    for (const auto& [name, service] : m_services) known += name + ", ";
    return PlayResult::Failure("one of " + known + "clock, server, restart", words[0].text);
}

void PlayHand::Begin() {
    // One frame passes in any case, so that loading which begins in it is waited for too.
    do m_frame();
    while (Scenes::IsLoading());
}

PlayResult PlayHand::TakePlace(Words& words, glm::vec2& place) {
    double at[2];
    // Two bare numbers are a place: 540 960 is the middle of the screen. Quoted numbers are
    // refused here and go on as a name.
    if (words.size() >= 2 && ReadNumbers(words.first(2), at)) {
        words = words.subspan(2);
        place = PlayFinger::ToPixels({at[0], at[1]});
        return {};
    }
    // Taken off the end before the name is read, so that what remains after the name is the
    // caller's: hold Bed 2 within 5 leaves the 2. After a place in numbers no within is taken.
    const std::optional<double> patience = TakePatience(words);
    if (words.empty()) return NotUnderstood("a name or a place X Y");
    const bool isBeside = words.size() > 1 && words[0].text == "beside" && !words[0].quoted;
    // Refers to the word itself and not to the span, so it stays good when the next line moves the
    // span on.
    const std::string& name = words[isBeside ? 1 : 0].text;
    words = words.subspan(isBeside ? 2 : 1);
    // Counts frames. Each round searches again, because the frame before may have brought, moved
    // or removed objects.
    for (auto left = std::lround(patience.value_or(ViewSeconds) / Pace::FrameSeconds);; --left) {
        const std::vector<SceneObject*> found = FindForPlay(name);
        PlayResult result = FindPlace(name, found, isBeside, place);
        // In the world somebody may be on their way past it.
        const bool mayCome = patience || std::ranges::any_of(found, &MovesWithTheWorld);
        // A rising sheet is waited for even when the place can be reached, since the control would
        // move away under the finger. A place out of reach is waited for when the line has a
        // within or something found moves with the world. So a wrong name without a within fails
        // at once instead of after ten seconds.
        const bool waits = std::ranges::any_of(found, &IsRising) || (!result.held && mayCome);
        if (!waits || left <= 0) return result;
        m_frame();
    }
}

PlayResult PlayHand::Tap(Words words) {
    constexpr double BetweenTwo = 0.25;
    const bool twice = !words.empty() && words[0].text == "twice";
    // Taken off first, so that TakePlace finds the name or the numbers at the front.
    if (twice) words = words.subspan(1);
    glm::vec2 place;
    if (PlayResult result = TakePlace(words, place); !result.held) return result;
    if (!words.empty()) return NotUnderstood("tap NAME, tap beside NAME, or tap X Y; each also as tap twice …");
    m_finger.Tap(place);
    if (!twice) return {};
    // The second tap goes to the same pixels without another search, even if the first has moved
    // or closed what was there.
    m_finger.Pass(BetweenTwo);
    m_finger.Tap(place);
    return {};
}

PlayResult PlayHand::Hold(Words words) {
    glm::vec2 place;
    if (PlayResult result = TakePlace(words, place); !result.held) return result;
    double seconds[1];
    // TakePlace has taken the name, so exactly one number must be left: the 2 of hold Bed 2.
    if (!ReadNumbers(words, seconds)) return NotUnderstood("hold NAME SECONDS");
    m_finger.Press(place, place, seconds[0]);
    return {};
}

PlayResult PlayHand::Drag(Words words) {
    glm::vec2 place;
    if (PlayResult result = TakePlace(words, place); !result.held) return result;
    // The words overwrite the front of these, so a third number is the time, and without it the
    // usual one stays. The way is in units of plays: -300 down the screen is -150 pixels on a
    // picture 960 high.
    double way[3] = {0, 0, PlayFinger::DragSeconds};
    if (words.size() < 2 || words.size() > 3 || !ReadNumbers(words, std::span(way).first(words.size())))
        return NotUnderstood("drag NAME DX DY, or drag X Y DX DY SECONDS");
    m_finger.Press(place, place + PlayFinger::ToPixels({way[0], way[1]}), way[2]);
    return {};
}

PlayResult PlayHand::Pinch(Words words) {
    double factor[1];
    // The distance between the fingers is multiplied by this; at 0 they would meet, and below it
    // they would change sides.
    if (!ReadNumbers(words, factor) || factor[0] <= 0) return NotUnderstood("pinch FACTOR, above 0");
    m_finger.Pinch(static_cast<float>(factor[0]));
    return {};
}

PlayResult PlayHand::Back(Words) {
    m_finger.Back();
    return {};
}

PlayResult PlayHand::Type(Words words) {
    if (words.size() != 1) return NotUnderstood("type \"TEXT\"");
    if (!Input::IsTextWanted()) return PlayResult::Failure("an input that has the focus", "none");
    std::string_view text = words[0].text;
    // Enter is a key and not text, so the text is cut at its line breaks: two lines become text,
    // Enter, text, and a break at the very start gives Enter alone. All strokes are fed before the
    // one frame below.
    while (!text.empty()) {
        const size_t end = text.find('\n');
        if (end != 0) Input::FeedStroke({.text = std::string(text.substr(0, end))});
        if (end != text.npos) Input::FeedStroke({.key = Input::Key::Enter});
        // Without a break the end is npos, and the smaller size empties the text, which ends the
        // loop; otherwise the break goes along with what was before it.
        text.remove_prefix(std::min(end == text.npos ? end : end + 1, text.size()));
    }
    m_frame();
    return {};
}

PlayResult PlayHand::Wait(Words words) {
    double seconds[1];
    if (!ReadNumbers(words, seconds) || seconds[0] < 0) return NotUnderstood("wait SECONDS");
    m_finger.Pass(seconds[0]);
    return {};
}

PlayResult PlayHand::Live(Words words) {
    const std::optional<double> patience = TakePatience(words);
    double seconds[1];
    if (!ReadNumbers(words, seconds) || seconds[0] < 0)
        return NotUnderstood("live SECONDS, or live SECONDS within SECONDS");
    return m_curious.Live(seconds[0], patience);
}

PlayResult PlayHand::Follow(Words words) {
    const bool twice = !words.empty() && words[0].text == "twice";
    if (twice) words = words.subspan(1);
    if (words.empty()) return m_curious.Follow(twice, {});
    // The goal looks into the words that Do holds, so it is good only while this line runs. A lone
    // until has nothing to wait for and ends in the usage.
    if (words.size() > 1 && words[0].text == "until")
        return m_curious.Follow(twice, [goal = words.subspan(1)] { return Check(goal).held; });
    double seconds[1];
    if (!ReadNumbers(words, seconds))
        return NotUnderstood("follow, follow SECONDS or follow until NAME; each also as follow twice …");
    // The end is fixed when the function is made, not each time it is asked.
    return m_curious.Follow(twice, [end = Time::Running() + seconds[0]] { return Time::Running() >= end; });
}

PlayResult PlayHand::Fidget(Words words) {
    double seconds[1];
    if (!ReadNumbers(words, seconds) || seconds[0] < 0) return NotUnderstood("fidget SECONDS");
    // Made for this line alone. Leave is handed in as the way to go away, so that an absence here
    // goes the same way as one by pause.
    return RestlessFingers(m_frame, m_entrance.stays, m_curious, [this](double away) { Leave(away); }).Play(seconds[0]);
}

// Taps what leads on from the title, or out of whatever is open. Answers its name; none when there is nothing.
std::string PlayHand::TapWayIn() {
    // The order of the controls is the order of preference: the first that is on and within reach
    // gets the tap, and the rest wait for the next call.
    for (const std::string& name : m_entrance.controls)
        for (SceneObject* each : FindForPlay(name)) {
            std::string why;
            const auto place = Interface::IsOn(each) ? PlaySenses::PlaceToTouch(*each, why) : std::nullopt;
            if (!place) continue;
            // Read before the tap, which lets frames pass in which the object may vanish.
            std::string path = each->Path();
            m_finger.Use(*each, *place);
            return path;
        }
    return "";
}

PlayResult PlayHand::Enter(Words words) {
    if (!words.empty() || !m_entrance.isIn) return NotUnderstood("enter, in a game that has an entrance");
    constexpr double RestSeconds = 10;
    std::string last = "nothing to tap";
    double touched = Time::Running();
    // Tapping comes before the question whether the game is entered, so enter ends when nothing is
    // left to tap and isIn agrees.
    for (const double end = Time::Running() + PatienceSeconds; Time::Running() < end;) {
        if (const std::string name = TapWayIn(); !name.empty()) {
            last = name + " as the last thing to tap";
            touched = Time::Running();
        } else if (m_entrance.isIn()) {
            return {};
        } else if (Time::Running() > touched + RestSeconds) {  // the game may have put its screens away meanwhile
            // The middle of the screen, after ten seconds with nothing to tap. The rest then
            // begins again, so the next such tap is at least ten seconds away.
            m_finger.Tap(PlayFinger::ToPixels({540, 960}));
            touched = Time::Running();
        } else {
            m_frame();
        }
    }
    return PlayResult::Failure("the way into the game", fmt::format("{}, after {:g} seconds", last, PatienceSeconds));
}

PlayResult PlayHand::GoHome(Words words) {
    if (!words.empty()) return NotUnderstood("home");
    constexpr double TutorialSeconds = 300, ThoughtSeconds = 0.4;
    for (const double end = Time::Running() + TutorialSeconds; Time::Running() < end && !World::IsQuitting();) {
        if (m_curious.IsFree()) return {};
        // Asked before anything is done, as the deed below may change the answer. An empty name is
        // left out, since it names nothing to stay with.
        const bool isAskedToStay = !m_entrance.stays.empty() && Check(std::array{Word{m_entrance.stays}}).held;
        // One deed a round, the first that is possible: what m_curious obeys, else a control that
        // leads on or out, else the back key.
        if (!m_curious.ObeyOnce() && TapWayIn().empty()) m_finger.Back();
        m_finger.Pass(ThoughtSeconds);
        if (isAskedToStay) m_finger.Pinch(0.2f);  // away from what they are close to: the back key leads nowhere else
    }
    return PlayResult::Failure("a way home", fmt::format("none in {:g} seconds", TutorialSeconds));
}

PlayResult PlayHand::WaitUntil(Words words) {
    const double patience = TakePatience(words).value_or(PatienceSeconds);
    if (words.empty()) return NotUnderstood("until NAME, as with expect");
    // Looked at before any frame passes, so what is there already costs no time. After that,
    // within 5 allows 150 frames.
    PlayResult result = Check(words);
    for (auto left = std::lround(patience / Pace::FrameSeconds); !result.held && left > 0; --left) {
        m_frame();
        result = Check(words);
    }
    // The reason told is that of the last look, with the patience added.
    if (!result.held) result.found += fmt::format(", still after {:g} seconds", patience);
    return result;
}

PlayResult PlayHand::Expect(Words words) {
    if (words.empty()) return NotUnderstood("expect NAME");
    int most = 0;
    // The special forms come before Check and win over objects of such names: heard Bed is about
    // sound even if an object is called heard. What none of them takes is left to Check.
    if (words.size() == 4 && words[0].text == "at" && words[1].text == "most" && ReadNumber(words[2].text, most))
        return m_curious.ExpectAtMost(most, words[3].text);
    const std::string& what = words[0].text;
    if (what == "silence" || (words.size() == 2 && (what == "heard" || what == "unheard"))) return ExpectSound(words);
    double apart[1];
    if (words.size() == 3 && words[0].text == "pages" && words[2].text == "apart" &&
        ReadNumbers(words.subspan(1, 1), apart))
        return m_pages.ExpectApart(apart[0]);
    return words.size() == 2 && words[0].text == "reminder" ? ExpectReminder(words[1].text) : Check(words);
}

// Searches title and text joined by a colon, so the part may reach over both. The reminders are
// those that Leave took down, not the ones planned by now.
PlayResult PlayHand::ExpectReminder(const std::string& part) {
    std::string all;
    for (const Reminders::Reminder& each : m_reminders) {
        const std::string line = each.title + ": " + each.text;
        if (line.find(part) != std::string::npos) return {};
        all += (all.empty() ? "" : "; ") + line;
    }
    return PlayResult::Failure("a reminder with " + Quoted(part), all.empty() ? "none" : all);
}

PlayResult PlayHand::Pause(Words words) {
    double seconds[1];
    if (!ReadNumbers(words, seconds) || seconds[0] < 0) return NotUnderstood("pause SECONDS");
    Leave(seconds[0]);
    return {};
}

// Goes all the way out and back: focus goes before the pause and returns after it. The seconds
// away are told to the world as it resumes and not played frame by frame, so a long absence costs
// a play no time. The frame at the end lets the game respond before the next line.
void PlayHand::Leave(double seconds) {
    Input::CancelTouches();
    World::Focus(false);
    World::Pause(true);
    // Taken down while the world is paused, for ExpectReminder to search later.
    m_reminders = Reminders::Planned();
    World::Pause(false, seconds);
    World::Focus(true);
    m_frame();
}

namespace {
// What plays write goes to the folder out/, unless the name says where.
std::filesystem::path PlaceOfFile(const std::string& name) {
    std::filesystem::path file = name;
    // bed.png becomes out/bed.png, while pictures/bed.png stays as it is.
    if (!file.has_parent_path()) file = "out" / file;
    std::error_code ignored;
    // A failure isn't told here; the file then can't be written either, and both callers check for
    // that.
    std::filesystem::create_directories(file.parent_path(), ignored);
    return file;
}
}  // namespace

// Without a name, all of it is drawn, and nothing kept.
PlayResult PlayHand::Shot(Words words) {
    if (words.size() > 1) return NotUnderstood("shot FILE");
    // Opened when a shot first needs it, so that a play without a window can still have pictures.
    if (!Device::IsOpen() && !Device::Open(Device::Size(), false, ""))
        return PlayResult::Failure("a picture", "this machine can't draw");
    if (words.empty()) {
        Picture::Draw();
        return {};
    }
    const std::filesystem::path file = PlaceOfFile(words[0].text);
    if (!Device::Screenshot(file)) return PlayResult::Failure(file.string(), "it can't be written");
    return PlayResult::Saying(file.string());
}

PlayResult PlayHand::Listen(Words words) {
    if (words.size() != 1) return NotUnderstood("listen FILE");
    const std::filesystem::path file = PlaceOfFile(words[0].text);
    // The old ear must be gone before the new one comes: its end finishes its file and takes the
    // ear from Sound, which would silence a new one already set.
    m_ear.reset();
    m_ear.emplace(file);
    return m_ear->IsWriting() ? PlayResult() : PlayResult::Failure(file.string(), "it can't be written");
}

PlayResult PlayHand::TellHeard(Words) {
    return m_ear ? PlayResult::Saying(m_ear->Tell()) : NotUnderstood("listen FILE before it");
}

PlayResult PlayHand::ExpectSound(Words words) {
    if (!m_ear) return NotUnderstood("listen FILE before it");
    // With an empty part, whatever was heard breaks the silence.
    if (words[0].text == "silence") return m_ear->ExpectUnheard("");
    return words[0].text == "heard" ? m_ear->ExpectHeard(words[1].text) : m_ear->ExpectUnheard(words[1].text);
}

PlayResult PlayHand::Screen(Words words) {
    double size[2];
    if (!ReadNumbers(words, size) || std::min(size[0], size[1]) < 1 || std::max(size[0], size[1]) > 8192)
        return NotUnderstood("screen WIDTH HEIGHT, in pixels");
    Device::SetSize(glm::dvec2(size[0], size[1]));
    Interface::Refresh();  // for lists, which fill their windows with the next frame
    m_frame();
    // Marks a setting that stays after its line, as notch, network and disk do.
    return {.isLasting = true};
}

PlayResult PlayHand::Open(Words words) {
    if (words.empty() || words.size() > 2) return NotUnderstood("open SCREEN or open SCREEN \"TEXT\"");
    // A game that opens no screens and one that doesn't know the name get the same answer.
    if (!m_open || !m_open(words[0].text, words.size() > 1 ? words[1].text : ""))
        return PlayResult::Failure("a screen", "there is no " + words[0].text);
    // Waits while something on the screen plays its Show, for 300 frames at most. Nothing found
    // under the name ends it at once, and running out of time is no failure.
    for (auto left = std::lround(ViewSeconds / Pace::FrameSeconds); left > 0; --left) {
        if (std::ranges::none_of(FindForPlay(words[0].text), &IsAppearing)) break;
        m_frame();
    }
    return {};
}

PlayResult PlayHand::Notch(Words words) {
    double heights[2];
    if (!ReadNumbers(words, heights)) return NotUnderstood("notch ABOVE BELOW");
    Device::SetNotch(PlayFinger::ToPixels({heights[1], heights[0]}));
    Interface::Refresh();
    m_frame();
    return {.isLasting = true};
}

PlayResult PlayHand::TurnNetwork(Words words) {
    const std::string state = words.empty() ? "" : words[0].text;
    double delay = 0;
    // slow takes exactly one number, not below 0; on and off must stand alone.
    const bool isSlow = state == "slow" && ReadNumbers(words.subspan(1), {&delay, 1}) && delay >= 0;
    if (!isSlow && (words.size() != 1 || (state != "on" && state != "off")))
        return NotUnderstood("network off, network slow SECONDS, or network on");
    // Both are set each time, so states don't add up: slow also ends an earlier off, and on or off
    // takes the delay back to 0.
    Network::SetOff(state == "off");
    Network::SetDelay(delay);
    return {.isLasting = true};
}

PlayResult PlayHand::FillDisk(Words words) {
    const std::string state = words.size() == 1 ? words[0].text : "";
    if (state != "full" && state != "free") return NotUnderstood("disk full, or disk free");
    // Dropped in either case: free needs no more than this, and full after full begins anew.
    m_fullDisk.reset();
    if (state == "full") m_fullDisk.emplace();
    return {.isLasting = true};
}

PlayResult PlayHand::Tree(Words words) {
    std::string text;
    // A lambda has no name for itself inside, so it gets itself as the first argument to go on
    // with the children. Each level is two spaces further in.
    const auto add = [&](const auto& self, SceneObject& object, size_t depth) -> void {
        text += std::string(2 * depth, ' ') + PlaySenses::Describe(object) + '\n';
        if (!object.IsActive()) return;  // what is hidden below it says nothing
        for (SceneObject* child : object.Children()) self(self, *child, depth + 1);
    };
    // With a name, each object found begins a tree of its own at the left edge; without one, the
    // roots of all scenes do.
    if (!words.empty()) {
        const std::vector<SceneObject*> found = FindForPlay(words[0].text);
        if (found.empty()) return NotThere(words[0].text);
        for (SceneObject* object : found) add(add, *object, 0);
    } else {
        for (const Scene* scene : Scenes::All())
            for (SceneObject* root : scene->Roots()) add(add, *root, 0);
    }
    return PlayResult::Saying(text.empty() ? "nothing is there" : text);
}

PlayResult PlayHand::Say(Words words) {
    if (words.size() != 1) return NotUnderstood("say NAME");
    const std::vector<SceneObject*> found = FindForPlay(words[0].text);
    // Of several, the first one found speaks, as in Check.
    return found.empty() ? NotThere(words[0].text) : PlayResult::Saying(Interface::TextOf(found[0]));
}
