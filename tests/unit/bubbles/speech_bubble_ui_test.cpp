/*
 * Follows a speech bubble from its first words until it has faded and is used again, and checks
 * the icons for wishes. Say fetches a bubble, ties it to the guest and gives it the text, in that
 * order. OnHide only begins the fading, so a bubble stays taken for a while after it, and a new
 * Init in that time keeps it alive.
 */
#include "../ui/screen_test.h"

#include "bubbles/speech_bubble_ui.h"
#include "engine/interface/canvas.h"
#include "engine/picture/camera.h"

namespace {
class SpeechBubbleUITest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        SceneObject::Create("Eye")->Add<Camera>();
        m_guest->SetPosition({0, 0, 40});
    }
    static SceneObject* MakeCanvas(const char* name) {
        SceneObject* canvas = SceneObject::Create(name);
        canvas->Add<Canvas>();
        return canvas;
    }
    SpeechBubbleUI* Say(const char* speech) {
        SpeechBubbleUI* bubble = SpeechBubbleUI::Get(m_canvas.Get());
        bubble->Active(m_guest.Get());
        bubble->Init(speech);
        return bubble;
    }

    // Made while the fixture is constructed, so they exist before SetUp places the guest.
    Ref<SceneObject> m_canvas = MakeCanvas("Canvas");
    Ref<SceneObject> m_guest = SceneObject::Create("Guest");
};

TEST_F(SpeechBubbleUITest, IsFreeForTheNextOnceItHasFaded) {
    SpeechBubbleUI* first = Say("Hello!");
    Pass(0.3f);
    Play({"expect SpeechText \"Hello!\"", "expect no TypeIcon"});
    // After 0.3 s of fading the text can still be read, so the next speaker gets another bubble.
    // After 0.6 s the first is switched off and free.
    first->OnHide();
    Pass(0.3f);
    Play({"expect SpeechText \"Hello!\""});
    SpeechBubbleUI* second = Say("Bye!");
    EXPECT_NE(second, first) << "that one is still to be seen";
    Pass(0.3f);
    EXPECT_FALSE(first->Owner()->IsActive());

    // On the canvas of who speaks now: that of the last one may be switched off.
    m_canvas->SetActive(false);
    m_canvas = MakeCanvas("Another");
    // The first bubble comes back, but has to move to the new canvas. Left on the old one, which
    // is switched off, it would not be seen.
    EXPECT_EQ(Say("Here I am!"), first);
    Pass(0.3f);
    Play({"expect SpeechText \"Here I am!\""});

    // Whoever speaks again before it has faded is heard.
    first->OnHide();
    Pass(0.1f);
    // Init has to stop the fading that is under way. Otherwise the bubble would be gone long
    // before the second is over.
    first->Init("One more thing!");
    Pass(1);
    Play({"expect SpeechText \"One more thing!\""});
}

TEST_F(SpeechBubbleUITest, ShowsWhatIsWishedFor) {
    SpeechBubbleUI* bubble = Say("");
    const auto icon = [&](const char* type) {
        bubble->Init("I would love something there.", type);
        Pass(0.1f);
        Play({"expect TypeIcon"});
        return bubble->GetImage("TypeIcon")->ItsSprite();
    };
    // Begins with null, so five types with five different sprites make 6. A missing sprite or one
    // used twice makes fewer. The mixed case of the names must not matter.
    std::set<const Sprite*> icons{nullptr};
    for (const char* type : {"skin", "head", "Back", "FACE", "foot"}) icons.insert(icon(type));
    EXPECT_EQ(icons.size(), 6u);
    const Sprite* boots = icon("foot");
    // A type without an icon of its own gets the same sprite as "foot".
    EXPECT_EQ(icon("hand_l"), boots) << "there is none for this";
}
}  // namespace
