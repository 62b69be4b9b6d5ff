#pragma once

#include "bubbles/world_widget.h"
#include "common/big_int.h"

// What one thing brought: "+1.2A" and an icon that rise from it.
//
//     if (auto* gain = GainValueUI::Get()) {
//         gain->Active(target);
//         gain->Init(itemID, count);
//     }
class GainValueUI : public WorldWidget {
public:
    // Stands below the root, or on the scene's canvas. Null in a scene without one.
    static GainValueUI* Get(SceneObject* root = nullptr);
    void Active(SceneObject* target);
    // The action comes when it has risen; never for a gain of nothing, which isn't shown.
    void Init(int32_t itemID, const BigInt& gain, std::function<void()> callback = {});

    void OnCreate() override;

private:
    Ref<Rect> m_valueTf;
};
