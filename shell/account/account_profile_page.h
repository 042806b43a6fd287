#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// Who is signed in, with the ways to edit the child's profile, log out and delete the account. It shows the account
/// that is held when it is first opened. Its template is App/Pages/AccountProfilePage.
class AccountProfilePage final : public Behaviour
{
public:
    /// Clears the game data of an account whose deletion was still unanswered when the app ended. Once at start.
    static void FinishDeletion();

private:
    void OnCreated() override;
};

} // namespace Zelto
