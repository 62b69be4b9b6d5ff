#pragma once

#include "ui/ui_base.h"

class NpcBaseModel;
struct DSNpc;

// The birthday of a small helper, who hatches before the camera.
class UINpcGrowthUp : public UIBase {
public:
    struct UIArgument : Argument {
        const DSNpc* m_data = nullptr;
        NpcBaseModel* m_model = nullptr;
    };

    void OnCreate() override;
    void Show() override;

private:
    Routine OnGrowthUp();
    void OnOk();
    void OnCamera();

    Ref<NpcBaseModel> m_model;
};
