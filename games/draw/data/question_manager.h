#pragma once

namespace Zelto::Draw::QuestionManager {

/// The current level's variant, of `count`: plays of a level take them in turn. Ask before the play is counted.
int GetQuestion(int count);

} // namespace Zelto::Draw::QuestionManager
