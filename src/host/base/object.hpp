#pragma once
#include <cstddef>
#include <utility>

namespace citywalk {

// Base of everything that others refer to weakly.
class Object {
 public:
  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object() { Forget(); }

 protected:
  // From now on every Ref to this object reads as null, later ones too.
  void Forget();

 private:
  friend class AnyRef;
  struct Life {
    Object* object;
    int refs;
    const char *owner = nullptr, *field = nullptr;  // of a field that its layout left empty
  };
  static Life ended;
  Life* life_ = nullptr;  // made with the first Ref
};

// What all weak handles share, whatever they point to.
class AnyRef {
 public:
  AnyRef() = default;
  explicit AnyRef(const Object* object) { Aim(const_cast<Object*>(object)); }
  AnyRef(const AnyRef& other) : life_(other.life_) { Hold(); }
  AnyRef(AnyRef&& other) noexcept : life_(std::exchange(other.life_, nullptr)) {}
  AnyRef& operator=(AnyRef other) noexcept {
    std::swap(life_, other.life_);
    return *this;
  }
  ~AnyRef() { Release(life_); }

  Object* Target() const { return life_ ? life_->object : nullptr; }
  void Aim(Object* object);
  // Points to nothing, but says whose field it is when it's used all the same. The names have to last.
  void LeaveEmpty(const char* owner, const char* field);
  // Ends the step that needs what isn't there, instead of the app.
  [[noreturn]] void Missing() const;
  // Pointed to something once that is gone now.
  bool Expired() const { return life_ && !life_->object && !life_->field; }

 private:
  friend class Object;
  void Hold() {
    if (life_) ++life_->refs;
  }
  static void Release(Object::Life* life) {
    if (life && --life->refs == 0) delete life;
  }
  Object::Life* life_ = nullptr;
};

// A weak handle: reads as null once its object is destroyed. Used like a pointer.
template <class T>
class Ref : public AnyRef {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : AnyRef(object) {}
  Ref(T& object) : AnyRef(&object) {}
  template <class U>
  requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other) : AnyRef(other) {}

  T* Get() const { return static_cast<T*>(Target()); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!Target()) Missing();
    return *Get();
  }
  operator T*() const { return Get(); }
};

}  // namespace citywalk
