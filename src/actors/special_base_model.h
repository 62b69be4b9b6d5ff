#pragma once

#include "actors/character_base_model.h"
#include "bubbles/floating_ui.h"
#include "common/wire/server_parameter.h"

class SpecialData;

// A special visitor. What they are here for (the Function of their row) is a class of its own.
class SpecialBaseModel : public CharacterBaseModel {
public:
    // Gives a body what makes it a visitor of that kind. Null when there is no such kind.
    static SpecialBaseModel* AddTo(SceneObject& body, const SpecialData& data);
    // Null when there was no ground for them.
    static SpecialBaseModel* Find(int32_t specialID);

    virtual void Set(const SpecialData& data);
    // Their record, which is made anew with every gift. None once their time is over: they stay until the next start,
    // and bring nothing more.
    SpecialData* GetData() const;

    // Drops what they do for what only they can do.
    void OnEventAction();
    void OnCustomBehaviorUnit01() override;

    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void OnTouchEvent(const glm::vec3& screenPoint) override;  // takes the camera there

    void OnCreate() override;
    void OnDestroy(Farewell farewell) override;

    int32_t m_specialID = 0;
    Ref<SceneObject> m_pivot;     // what the camera looks at
    Ref<SceneObject> m_uiTarget;  // where bubbles touch them
    Ref<SceneObject> m_effect;    // where what they throw begins
    glm::vec3 PivotOrigin{0};     // where the pivot stood at first

protected:
    virtual void OnPrepareEvenAction() {}
    virtual void OnFinishedEvenAction() {}
    // Only who looks closely at them hears it.
    void PlaySound(std::string_view path, std::initializer_list<float> delays) const;

private:
    std::string m_guid;  // under which they are registered
};

// One who brings something from time to time, below a bubble.
class SpecialGiftModel : public SpecialBaseModel {
public:
    void Set(const SpecialData& data) override;
    void Process(float dt) override;
    void GetReward();

    Ref<FloatingUI> m_floatingUI;  // while there is something to take

private:
    void OfferReward();  // if there is something now
    virtual FloatingUI::FloatingType BubbleType() const = 0;
    virtual int32_t CurrencyID() const = 0;  // what flies to its counter
    void OnReward(const std::vector<ServerParameter::Item>& given);
};

// Finds moonstones every day, and has them when the scene begins.
class SpecialBlingModel : public SpecialGiftModel {
public:
    void OnCreate() override;
    void Process(float dt) override { SpecialBaseModel::Process(dt); }

private:
    void OnPrepareEvenAction() override;
    FloatingUI::FloatingType BubbleType() const override { return FloatingUI::Special_Bling; }
    int32_t CurrencyID() const override;
};

// Brings hearts every few hours.
class SpecialLovelyModel : public SpecialGiftModel {
public:
    void OnCreate() override;

private:
    void OnPrepareEvenAction() override;
    FloatingUI::FloatingType BubbleType() const override { return FloatingUI::Special_Lovely; }
    int32_t CurrencyID() const override;
};

// Brings gold every few hours.
class SpecialLuxuryModel : public SpecialGiftModel {
public:
    void OnCreate() override;

private:
    void OnPrepareEvenAction() override;
    FloatingUI::FloatingType BubbleType() const override { return FloatingUI::Special_Luxury; }
    int32_t CurrencyID() const override;
};

// Lets the player rest for longer.
class SpecialTimeModel : public SpecialBaseModel {
public:
    void OnCreate() override;
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
};

// Haggles for the player.
class SpecialBusinessModel : public SpecialBaseModel {
public:
    void OnCreate() override;
};
