#pragma once

#include "ui/ui_base.h"

class BigInt;
class ClipPlayer;
class ModelStage;
class NpcBaseModel;
struct DSNpc;

// A kind of small helper: who they are, what they do for the island, and how there will be one more or all of them
// grow.
class UINpcLevelUpPopup : public UIBase {
public:
    struct UIArgument : Argument {
        const DSNpc* m_data = nullptr;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void OnHide() override;

    FIELDS_AFTER(UIBase, m_animation, m_stage)

private:
    // All that depends on what the player has.
    void SetInfo(const DSNpc& data);
    void ShowProgress(const BigInt& held, const BigInt& needed, bool isOwned, bool isComplete);

    void OnCreateNPC();
    void OnLevelUp();
    Routine OnLevelUp(const DSNpc* data);
    void OnView();
    void OnInfo();

    const DSNpc* m_data = nullptr;
    Ref<ClipPlayer> m_animation;  // of a new level
    Ref<ModelStage> m_stage;
    Ref<NpcBaseModel> m_model;
};
