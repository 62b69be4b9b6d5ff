#pragma once

#include "bubbles/world_widget.h"
#include "common/wire/server_parameter.h"
#include "ui/copied_rows.h"

// The same for several items at once: a list that rises.
class GainValuesUI : public WorldWidget {
public:
    static GainValuesUI* Get(SceneObject* root);
    void Active(SceneObject* target) { Show(target); }
    void Init(const std::vector<ServerParameter::Item>& given);

    void OnCreate() override;

    FIELDS_AFTER(WorldWidget, m_gainValue)

private:
    Ref<Rect> m_gainValue;  // of which all rows are copies
    CopiedRows<Rect> m_rows;
    Ref<Rect> m_valueTf;
};
