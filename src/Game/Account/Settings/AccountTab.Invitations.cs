using Harbinet.Ui.Kit;

namespace Harbinet.Account;

static partial class AccountTab
{
    static IEnumerable<Element> InvitationRows() => [];
}
