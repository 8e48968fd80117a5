using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Tests.Backend;
using Zivazo;

namespace Harbinet.Tests.Account;

public sealed class SignInStepTests : ClientTests
{
    [Fact]
    public void AnEmptyProfileMakesOnePlayerAndFindsItAgain()
    {
        var first = rig.UserId;
        Preferences.DeleteAll();
        rig.Launch();
        Assert.Null(rig.Client.CurrentSession);

        var step = new SceneObject("sign-in").AddComponent<BackendAuthenticator>();
        step.Run();
        rig.RunUntil(() => step.Completed);

        Assert.Equal(first, rig.UserId);
        Assert.StartsWith("$GUEST$", rig.Client.CurrentSession!.Username);
    }

    [Fact]
    public void AnAbandonedLoginFallsBackToTheDevice()
    {
        var player = rig.UserId;
        rig.Launch();
        Services.RegisterInstance<IAccountService>(new AccountService(Services.Get<ISorvelClientV2>(), new AbandonedProvider()));
        DefaultAuthenticationProvider.LastAuthenticationData = new("Social", []);

        var step = new SceneObject("sign-in").AddComponent<BackendAuthenticator>();
        step.Run();
        rig.RunUntil(() => step.Completed);

        Assert.Equal((player, "Device"), (rig.UserId, DefaultAuthenticationProvider.LastAuthenticationData!.accountType));
        var unknown = Assert.Throws<ArgumentException>(() => rig.Await(Services.Get<IAccountService>().Authenticate("Pigeon")));
        Assert.Equal("No authentication provider available for Pigeon", unknown.Message);
        Services.Remove<IAccountService>();
    }

    sealed class AbandonedProvider : IAuthenticationProvider
    {
        public string AccountType => "Social";

        public bool MustDisconnectDevice => true;

        public Func<Session, string, RetryConfiguration?, CancellationToken, Task> LinkAuthenticationFunction =>
            throw new NotSupportedException();

        public Task<IAuthenticationHandle> Authenticate(params string[] parameters) =>
            Task.FromCanceled<IAuthenticationHandle>(new(canceled: true));
    }
}
