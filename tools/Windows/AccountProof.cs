using Harbinet.Server;

namespace Harbinet.Tools;

/// <summary>
/// Two real windows: one invites the other, makes a login, and is told when the other has entered it. There the guest of the device is back
/// after signing out.
/// </summary>
sealed class AccountProof(string? pictures) : PeopleProof(pictures)
{
    const string Password = "a long passphrase";

    protected override void Play()
    {
        Arrive();
        Invite();
        MakeLogin();
        Change();
        CompareBooks();
    }

    void Invite()
    {
        OpenAccount(Ann);
        Tell(Ann, "press invite_row", "ViralUserPopup");
        Tell(Ann, "press copy-link");
        OpenAccount(Ben);
        Tell(Ben, "press paste_invitation");
        Tell(Ben, "home", "HomePanel");
        Say("Ben has pasted Ann's invitation.", "invited");
        Tell(Ann, "home", "HomePanel");
    }

    void MakeLogin()
    {
        OpenAccount(Ann);
        EnterLogin(Ann);
        Tell(Ann, "look", "UserChangePopup");
        Say("Ann makes a login.", "new-login");
        Tell(Ann, "press confirm", "me=Annabel:annabel");
    }

    void Change()
    {
        OpenAccount(Ben);
        EnterLogin(Ben);
        Tell(Ben, "look", "me=Annabel:annabel");
        Tell(Ann, "look", "WarningPopup");
        Say("Ben's window has entered it, and Ann's is told.", "taken-over");
        Tell(Ben, "home", "HomePanel");
        OpenAccount(Ben);
        Tell(Ben, "press connect", "UserChangePopup");
        Tell(Ben, "press confirm", "me=Benedict:");
        Say("Signed out, the window is Benedict's again.", "signed-out");
    }

    void OpenAccount(int window)
    {
        Tell(window, "press settings", "SettingsPanel");
        Tell(window, "open Account");
    }

    /// <summary>Whoever creates a login that exists already, with its own password, enters it.</summary>
    void EnterLogin(int window)
    {
        Tell(window, "press connect");
        Tell(window, "write Field of login-name=annabel");
        Tell(window, $"write Field of login-password={Password}");
        Tell(window, $"write Field of login-again={Password}");
    }

    void CompareBooks()
    {
        server.Kill();
        using var database = DatabaseFile.Open(server.DatabasePath);
        var gifts = database.Query<long>($"select change from ledger where reason = 'invited'");
        Expect(gifts is [> 0], $"The invitation brought {gifts.Count} gifts.");
        Say($"The invitation was paid once, with {gifts[0]} coins.");
    }
}
