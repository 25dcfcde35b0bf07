#pragma once

#include <string>

class Component;

// Called while an exception is being handled: logs it with its place and hands it to the world's fault
// handler. The frame goes on.
void ReportFault(const std::string& place);
void ReportFault(const Component& component, const char* what);
