#pragma once

#include "ui/ui_base.h"

class CharacterModel;
class ModelStage;
struct DSNpc;

// A small helper on a stage: who they are, what they do for the island, and whose friend they are or could become.
class UINpcPreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        CharacterModel* m_character = nullptr;  // whose friend it may become; null only shows it
        std::string m_uid;                      // its key in the world; empty when the player has none
        bool m_linked = false;                  // they are friends
        const DSNpc* m_data = nullptr;
        bool m_onlyView = false;
        bool m_disableLink = false;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;

    FIELDS_AFTER(UIBase, m_stage)

private:
    void Fill(const UIArgument& opened);
    void ShowFriendship(const UIArgument& opened);
    void OnLink();
    void OnUnLink();
    void OnUnEquipFriends(const std::string& uid);

    Ref<CharacterModel> m_character;
    Ref<ModelStage> m_stage;
};
