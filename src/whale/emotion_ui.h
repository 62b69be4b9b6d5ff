#pragma once

#include <queue>

#include "bubbles/world_widget.h"
#include "core/i_update.h"

enum class WhaleEmotionState : int32_t;

// What the whale feels and what it would like to say: a bubble beside its eye, one for each scene.
//
//     m_emotionUI = EmotionUI::Get();
//     m_emotionUI->Active(&*m_emotionTarget);
//     m_emotionUI->SetMessageType(EmotionUI::MessageType::Left);
class EmotionUI : public WorldWidget, public IUpdate {
public:
    enum class MessageType { Left, Right };  // the side of the eye
    struct WhaleMessage {
        std::string m_text;
        std::function<void()> m_callback;  // as the player opens it
    };

    // On the canvas of the scene, from one of the templates. Null where nothing can float.
    static EmotionUI* Get(std::string_view path = "UI/Common/EmotionUI");
    void Active(SceneObject* target);
    void SetMessageType(MessageType type);

    // One of the feelings of that mood, unless the last one still shows.
    void SetEmotion(WhaleEmotionState status);
    void ShowEmotion(std::string_view icon);

    // Has a mark wait there until the player opens the message.
    void SetMessageQueue(WhaleMessage message);
    void OnRandomMessage();
    // The mark alone; what waits stays.
    void SetMessage(bool on);
    void SetMessage();
    bool IsActiveMessage() const;
    int32_t PlayRandomMessageMins() const { return m_playRandomMessageMins; }

    void OnCreate() override;
    void OnUpdate(float dt) override;

private:
    void OnMessage();
    void OnMessage(WhaleMessage message);
    void SetMessage(const WhaleMessage& message);
    bool IsRandomMessageDue() const;
    void FadeEmotion();

    bool m_updateEmotion = false;  // an icon shows
    bool m_updateMessage = false;  // a message is being opened
    int32_t m_playRandomMessageMins = 0;
    std::queue<WhaleMessage> m_messageQueue;
};
