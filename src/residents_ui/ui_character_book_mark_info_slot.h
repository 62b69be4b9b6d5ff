#pragma once

#include "ui/ui_component.h"

class FacilitiesData;
class SpecialData;
struct DSFacilities;
struct DSSpecial;

// A worker or a special visitor in the album, here or still missing.
class UICharacterBookMarkInfoSlot : public UIComponent {
public:
    void Set(const SpecialData& data);
    void Set(const DSSpecial& data);
    void Set(const FacilitiesData& data);
    void Set(const DSFacilities& data);

    void OnCreate() override;

private:
    enum class InfoType : uint8_t { Worker, Special };

    void OnClick();
    void OnStory();
    void OnShop();

    std::function<void()> m_callback;
    InfoType m_infoType = InfoType::Worker;
    int32_t m_id = 0;  // of the worker, or of the visitor
};
