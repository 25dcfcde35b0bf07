#pragma once

#include "engine/record/fields.h"
#include "engine/scene/object.h"

namespace SetupUI {

// A page of the options. It reads the settings when it opens and writes each of them the moment that it
// changes; there is nothing to confirm.
class SetupPanel : public Component {
public:
    void Open() {
        Owner().SetActive(true);
        Fill();
    }
    void Close() { Owner().SetActive(false); }

protected:
    virtual void Fill() {}

    FIELDS(SetupPanel)
};

}  // namespace SetupUI
