#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/controls/input_field.hpp"
#include "ui/choices/add_num_ctr.hpp"

namespace citywalk {

// How many people a company may come with.
struct BuyPackageConfigData {
  static constexpr int BusinessBuyMinNum = 50, PackageBuyMax = 1000;
};

// What a company asks for.
class BusinessRequireGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override { numInput->Reset(); }
  void Close() override;

 private:
  std::string missing() const;  // what the company still has to write, or nothing
  Task<> submit(Scope& opening);

  Ref<InputField> nameInput, buyerInput, phoneInput, requireInput;
  Ref<AddNumCtr> numInput;
  FIELDS(BusinessRequireGui, BaseGui, nameInput, buyerInput, phoneInput, requireInput, numInput)
};

}  // namespace citywalk
