// The program behind tools/template: prints first templates, and what is wrong with all of them.
#include <cstdio>

#include "data/tables.h"
#include "data/texts.h"
#include "platform/check/check.h"
#include "platform/core/world.h"
#include "platform/draw/context.h"
#include "platform/files/files.h"
#include "platform/view/library.h"
#include "platform/view/look.h"
#include "platform/view/names.h"

namespace {

int PrintDraft(std::string_view name) {
  const Kind* kind = Kind::Find(name);
  if (kind == nullptr) {
    std::vector<std::string_view> known;
    for (const auto& [one, _] : Kind::All()) known.push_back(one);
    std::fprintf(stderr, "UI_BIND names no class \"%.*s\"%s\n", static_cast<int>(name.size()),
                 name.data(), view::Hint(name, known).c_str());
    return 1;
  }
  view::Library& library = view::Library::Instance();
  library.AllNames();
  std::fputs(view::Draft(*kind, library).c_str(), stdout);
  return 0;
}

int Check(World& world, const std::string& content) {
  draw::OpenNullContext();
  files::SetFolders({content});
  view::LoadLook();
  const TaskHandle tables = world.Tasks().Start(world.Root(), GameAssets::ReadAllExcels());
  const TaskHandle texts = world.Tasks().Start(world.Root(), GameAssets::ReadAllTexts());
  while (tables.IsRunning() || texts.IsRunning()) world.Frame(0);
  int count = 0;
  for (const auto& problems : {view::CheckTemplates(), view::CheckForgottenFields("src"),
                               view::CheckPictures(), view::CheckSizes()}) {
    for (const view::Problem& problem : problems) {
      std::fprintf(stderr, "%s\n", problem.Line().c_str());
      ++count;
    }
  }
  for (const std::string& operation : view::UncalledOperations()) {
    std::printf("note: no template calls %s\n", operation.c_str());
  }
  return count == 0 ? 0 : 1;
}

}  // namespace

int main(int argc, char** argv) {
  World world;
  if (argc == 2) return PrintDraft(argv[1]);
  if (argc == 3 && std::string_view(argv[1]) == "--check") return Check(world, argv[2]);
  std::fprintf(stderr, "tools/template CLASS, or tools/template --check\n");
  return 2;
}
