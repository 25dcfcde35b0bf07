/*
 * Turns the exception being handled into a line of text for the log and for the current world, if
 * there is one.
 */
#include "engine/scene/fault.h"

#include "engine/log.h"
#include "engine/scene/world/state.h"

namespace {

std::string CurrentReason() {
    try {
        // Rethrows the exception now being handled. Without one this ends the program, so call
        // ReportFault only from within a catch block.
        throw;
    } catch (const std::exception& fault) {
        return fault.what();
    } catch (...) {
        return "unknown fault";
    }
}

std::string PathOf(const Object& object) {
    return object.Parent() ? PathOf(*object.Parent()) + "/" + object.Name() : object.Name();
}

}  // namespace

void ReportFault(const std::string& place) {
    std::string reason = CurrentReason();
    Log::Fault(reason, place);
    if (World::Exists()) World::Current().HandFault(place, reason);
}

void ReportFault(const Component& component, const char* what) {
    ReportFault(std::string(component.Type().name) + " " + what + " on " + PathOf(component.Owner()));
}
