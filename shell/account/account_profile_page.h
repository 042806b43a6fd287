#pragma once

#include "foundation/behaviour/behaviour.h"

namespace Zelto {

/// Who is signed in, with the ways to edit the child's profile, log out and delete the account. It shows the account
/// that is held when it is first opened. Its template is App/Pages/AccountProfilePage.
class AccountProfilePage final : public Behaviour
{
    void OnCreated() override;
};

} // namespace Zelto
