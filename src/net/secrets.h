#pragma once

#include <string>
#include <string_view>

// A JSON text for the log: login numbers, account ids and chat keys are left out.
std::string WithoutSecrets(std::string_view json);
