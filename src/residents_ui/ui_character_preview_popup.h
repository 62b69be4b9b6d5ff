#pragma once

#include "ui/ui_base.h"

class CharacterModel;
class DummyModel;
class ModelStage;
class Rect;
class UICharacterPropRecommend;
struct DSCharacter_Prop;
struct DSItem;

// A puppet with something to wear, a colour or a move, which turns under the finger. Whoever is being dressed can put
// it on from there, or the player can buy it.
class UICharacterPreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        CharacterModel* m_model = nullptr;  // who is being dressed; null only shows it
        const DSItem* m_item = nullptr;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;
    void OnHide() override;
    void Hide() override;

    FIELDS_AFTER(UIBase, m_stage, m_unfolded, m_popupDefaultSizeDelta, m_popupExpansionSizeDelta)

private:
    void Fill();
    void ShowButtons();
    Routine Dress(bool recommend);
    void OnPropRecommend(bool on);
    float Unfolded() const { return m_unfoldedShare; }
    void SetUnfolded(float share);

    void OnEquip();
    void OnEquipParts();
    void OnEquipAnimation();
    void OnEquipSkinColor();
    void OnUnlock();
    static void OnNotEnough();

    Ref<CharacterModel> m_model;
    const DSItem* m_item = nullptr;
    Ref<ModelStage> m_stage;
    Ref<DummyModel> m_previewCharacter;
    Ref<UICharacterPropRecommend> m_characterPropRecommend;
    glm::vec2 m_popupDefaultSizeDelta{0}, m_popupExpansionSizeDelta{0};  // of the whole popup
    float m_unfoldedHeight = 0;
    Ref<Rect> m_unfolded;       // room for the recommended set
    float m_unfoldedShare = 0;  // 0 to 1
};
