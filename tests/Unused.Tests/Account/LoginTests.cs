using Harbinet.Account;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Account;

public sealed class LoginTests
{
    const string Password = "a long passphrase";

    [Fact]
    public void TheSystemsSignInTradesTheLoginForAToken()
    {
        using var rig = new GameRig();
        var controller = new PlayGamesController();
        BaseSocialUser? user = null;
        string? picture = null;
        controller.Login().Then(signedIn => { user = signedIn; }).Done();
        rig.FillSheet("milo", Password, isNew: true);
        rig.RunUntil(() => user is not null);
        var login = ServiceLocator.LoginService.CurrentAccessToken!;
        Assert.Equal((login.UserId, "milo", login.TokenString), (user!.userId, user.userName, controller.AccessToken));
        controller.GetUserPicUrl(user.userId).Then(address => { picture = address; }).Done();
        rig.RunUntil(() => picture is not null);
        Assert.Equal("", picture);
        Assert.Empty(rig.Errors);
    }
}
