using Harbinet.Tools;

namespace Harbinet.Tests.Account;

static class LoginRig
{
    /// <summary>Fills in the sheet that asks for name and password, and sends it off.</summary>
    /// <param name="isNew">To make a login; otherwise to sign in with one.</param>
    public static void FillSheet(this GameRig rig, string name, string password, bool isNew)
    {
        rig.RunUntil(() => rig.Shows("login-name"));
        rig.Run(0.5);
        if (rig.Shows("login-again") != isNew)
            rig.Click(isNew ? "Create a login" : "Sign in");
        rig.Type("login-name", name);
        rig.Type("login-password", password);
        if (isNew)
            rig.Type("login-again", password);
        rig.Click("login-submit");
    }
}
