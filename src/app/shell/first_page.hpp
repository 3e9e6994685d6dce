#pragma once
#include "host/component.hpp"
#include "host/fields.hpp"

namespace citywalk {

// Opens the page that the main scene begins with.
class FirstPage : public Component {
 public:
  void OnStart() override;

 private:
  std::string page;
  FIELDS(FirstPage, Component, page)
};

}  // namespace citywalk
