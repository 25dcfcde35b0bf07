#pragma once

#include <string>

class Component;

// Called while an exception is being handled: logs it with its place and hands it to the world's fault
// handler. The frame goes on.
void ReportFault(const std::string& place);
void ReportFault(const Component& component, const char* what);

// Calls one hook of a component. A fault in it is reported and does not get out.
template <auto Hook, class Called>
void CallHook(Called& component, const char* name) {
    try {
        (component.*Hook)();
    } catch (...) {
        ReportFault(component, name);
    }
}
