#pragma once

#include "actors/character_base_model.h"

// Somebody who comes with a thing: they live on the whale as soon as the player owns it.
class PackageBaseModel : public CharacterBaseModel {
public:
    void OnCreate() override;  // out of sight until then

    virtual void Setting();  // now
    virtual void SetAnimationState() {}
    int32_t GetUnclokItemID() const { return m_unlockedItemID; }
    const std::string& Guid() const { return m_guid; }

    std::string travelerID;  // their row of the table Traveler

protected:
    int32_t m_unlockedItemID = 0;

private:
    std::string m_guid;  // under which they are registered
};

// A sleepy baby, which came with a cradle song. It crawls, and now and then it dares to walk.
class PackageBabyFolk : public PackageBaseModel {
public:
    void OnCreate() override;
    void OnTouchEvent(const glm::vec3& screenPoint) override;  // the camera comes
    void OnCustomBehaviorUnit01() override;
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void SetAnimationState() override;
};
