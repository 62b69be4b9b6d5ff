#pragma once

#include "ui/ui_base.h"

class Blowhole;
class WhaleSkin;
class WhaleSkinEnvironment;

// Dresses the whale: its colour, and what stands on its brow.
class UIWhaleDecorating : public UIBase {
public:
    enum class ListType : uint8_t { None, Color, Parts };
    struct UIArgument : Argument {
        Blowhole* m_model = nullptr;
        WhaleSkin* m_skin = nullptr;
        std::vector<WhaleSkinEnvironment*> m_environments;
    };

    void SetPartsTab();
    void SetEditorMode(bool on);
    void OnSelectParts(const std::string& guid);  // edits the one that stands there
    void OnSelectParts(int32_t key);              // places another one
    void OnUnEquipParts(int32_t key);
    void OnEquipColor(int32_t key);  // the worn one comes off
    void OnUnEquipColor(int32_t key);
};
