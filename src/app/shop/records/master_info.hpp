#pragma once
#include <boost/describe.hpp>
#include <memory>
#include <string>
#include <vector>

namespace citywalk {

// A guide: who made a package or line and tells of it.
struct MasterInfo {
  int id = 0;
  std::string name, image;  // the head
  std::string intro_title, intro, content;
  std::string second_image;  // the portrait
  std::vector<std::string> tag;

  std::string TagDes() const;  // each title on a line of its own
};
BOOST_DESCRIBE_STRUCT(MasterInfo, (), (id, name, image, intro_title, intro, content, second_image, tag))
using SharedMaster = std::shared_ptr<MasterInfo>;

}  // namespace citywalk
