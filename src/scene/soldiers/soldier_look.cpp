#include "scene/soldiers/soldier_look.h"

#include "configuration/authored_file.h"
#include "foundation/dictionary.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/json/register_record.h"

namespace kestrova::scene {

REGISTER_RECORD(SoldierLook)

const SoldierLook& SoldierLook::Of(SoldierClass type) {
    static const auto looks =
        configuration::ReadAuthored<Dictionary<SoldierClass, SoldierLook>>("SoldierLooks");
    const SoldierLook* const look = looks.Find(type);
    return look ? *look : looks.At(SoldierClass::Trooper);
}

}  // namespace kestrova::scene
