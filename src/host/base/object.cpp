#include "host/base/object.hpp"

#include <fmt/format.h>

#include <stdexcept>

namespace citywalk {

Object::Life Object::ended{nullptr, 1};

void Object::Forget() {
  if (life_ == &ended) return;
  Life* life = std::exchange(life_, &ended);
  if (!life) return;
  life->object = nullptr;
  AnyRef::Release(life);
}

void AnyRef::LeaveEmpty(const char* owner, const char* field) {
  Release(std::exchange(life_, new Object::Life{nullptr, 1, owner, field}));
}

void AnyRef::Missing() const {
  if (life_ && life_->field)
    throw std::logic_error(
        fmt::format("{}.{} is used, but its layout leaves it empty", life_->owner, life_->field));
  throw std::logic_error("something is used that is missing or gone");
}

void AnyRef::Aim(Object* object) {
  Object::Life* life = nullptr;
  if (object) {
    if (!object->life_) object->life_ = new Object::Life{object, 1};
    life = object->life_;
    ++life->refs;
  }
  Release(std::exchange(life_, life));
}

}  // namespace citywalk
