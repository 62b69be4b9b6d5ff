#pragma once

#include <functional>
#include <string>

#include <glm/glm.hpp>

#include "common/account/guide_field.h"
#include "engine/ref.h"
#include "hud/ui_content_unlock.h"
#include "tutorial/ui_tutorial_dialogue.h"

class GuideRunner;
class SceneObject;

// Shows the player something new, step by step. One plays at a time, and the others wait for their turn; whoever leaves
// the scene ends it, and it comes again another day:
//
//     Guide guide("FootParts");
//     guide.TakeTurnOnIsland();
//     guide.Step([=] { Guide::PointAt(*shoes), Guide::Say(TryText); }, [=] { return list->IsActive(); });
//     guide.Start([] {
//         Guide::Complete(GuideField::FootParts);
//         Guide::EndWithPages("Tutorial_Guide24");
//     });
class Guide {
public:
    explicit Guide(std::string name);

    // Whether one may begin by itself: none plays, nor a show, no message is to be tapped away, the scene stays, and
    // the player has had half a minute of their own since they last read a page. Those below wait for it; one that a
    // screen brings along asks when that opens, and otherwise comes at another opening.
    static bool MayBegin();
    // Waits for that, and until the time has come.
    void TakeTurn(std::function<bool()> isTime = {});
    // The same on the island: there it also waits until the player looks at nothing else (UIManager::IsViewFree), until
    // what they have tapped has come, and until all shows are over.
    void TakeTurnOnIsland(std::function<bool()> isTime = {});
    // For what goes on from another guide, or belongs to what the player has just been told: waits only until no guide
    // plays, and no message is to be tapped away. Asked for right after another one's End, it comes next, whoever else
    // waits.
    void GoOn(std::function<bool()> isTime = {});
    // The same on a screen that was just open. If a quick back key has closed it, it waits for the next opening.
    void GoOnWith(const UIBase& screen);
    // Does something, then waits until the condition holds. Either may be empty.
    void Step(std::function<void()> action, std::function<bool()> until);
    // A step that points at the control that the function finds, and at the next one when that gives way to another.
    void PointAtUntil(std::function<SceneObject*()> control, std::function<bool()> until);
    // A step that leaves the player alone, until they are back on the island and have seen what happens there. What the
    // guide says then comes before any show.
    void AwaitReturn();
    // Gives back what the guide has taken from the player, however it ends.
    void Finally(std::function<void()> action);
    // One that fails, or points at something that is gone for good, leaves the player alone; it comes again another
    // day.
    void Start(std::function<void()> onEnd);

    // Tells on the island that a part of the game has opened, and then leads there. One of a name is told once, however
    // often that is asked for.
    static void Announce(std::string name, UIContentUnlock::ContentType content, std::function<bool()> isTime,
                         std::function<void()> leadThere);

    // For pages about what the player has just done: they come once there is time for them on the island. Until then
    // the save file notes them, so that whoever leaves before finds them at the next arrival. A guide of that name that
    // is under way ends with them itself.
    static void Explain(std::string name, GuideField guide, std::string pages);
    static bool IsToExplain(GuideField guide);
    static void CatchUp();  // at each arrival

    // None may begin for so long. Pages do that when they are closed.
    static void LeaveAlone(float seconds = 30);
    // Whether one of that name plays, or waits for its turn.
    static bool IsUnderWay(std::string_view name);

    // Only the control can be touched from here on.
    enum class Hand : uint8_t { None, Taps, Holds };
    static void PointAt(SceneObject& control, Hand hand = Hand::Taps);
    // To be asked in each frame: points as PointAtUntil does, and answers whether that is over.
    static std::function<bool()> PointingUntil(std::function<SceneObject*()> control, std::function<bool()> until);
    // The same as PointAt with something in the world, in a frame of that size.
    static void PointAtPlace(SceneObject& thing, glm::vec2 size, Hand hand = Hand::Taps);
    using Place = UITutorialDialogue::DialogueType;
    // Read: nothing else is touched before that. CountsOn: hushed, too, but it only says another number than before.
    enum class Until : uint8_t { Read, Hushed, CountsOn };
    static void Say(int32_t text, Place place = Place::Toast_Top, Until until = Until::Read);
    static void Say(std::string text, Place place, Until until = Until::Read);
    static bool IsRead();  // what was said last
    static void Hush();    // points at nothing, and says nothing

    // The player has been through it.
    static void Complete(GuideField guide);
    // The next guide has its turn.
    static void End();
    // The same, once the player has turned the pages.
    static void EndWithPages(std::string group, std::function<void()> onClosed = {});

private:
    Ref<GuideRunner> m_steps;
};
