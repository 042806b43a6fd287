#pragma once

/// A parent deletes the account: at the backend, and all that this tablet has of the family.
namespace Zelto::Deletion {

/// Of the account held now. It leads to the login scene at once, whatever becomes of the request.
void Begin();

/// Ends what an earlier run has left undone. Once at start.
void Resume();

} // namespace Zelto::Deletion
