#pragma once
#include <boost/describe.hpp>
#include <string>

namespace citywalk {

// A question that visitors often ask.
struct HelpInfoDto {
  int id = 0;
  int type = 0;  // 1 about the area, 2 how to play, 3 about what one has bought
  std::string question, answer;
};
BOOST_DESCRIBE_STRUCT(HelpInfoDto, (), (id, type, question, answer))

}  // namespace citywalk
