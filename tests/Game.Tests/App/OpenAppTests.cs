using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.App;

public sealed class OpenAppTests
{
    [Fact]
    public void AFirstStartMakesThePlayerAndTheSecondFindsItWithoutADownload()
    {
        using var rig = new GameRig(new() { IsNewPlayer = true });
        var (player, calls) = (rig.UserId, new List<string>());
        Assert.Equal(1, ServiceLocator.RuzuraDeze!.OpenCount);
        Assert.NotEmpty(ServiceLocator.MainConfig.tables);
        rig.Line.Copies = message =>
        {
            calls.Add(message.Name);
            return 1;
        };

        rig.Relaunch();

        Assert.Equal((player, 2), (rig.UserId, ServiceLocator.RuzuraDeze!.OpenCount));
        Assert.NotEmpty(ServiceLocator.MainConfig.tables);
        Assert.DoesNotContain("readConfigObjects", calls);
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData("openapp")]
    [InlineData("readConfigObjects")]
    [InlineData("MultiDeviceBlocker_SetDeviceAuthenticated")]
    public void AServerThatStopsAtACallOfTheStartGivesTheLoadingErrorAndAWayOn(string call)
    {
        using var rig = new GameRig(new() { Start = false });
        var isReached = false;
        rig.Line.Copies = message => (isReached |= message.Name == call) ? 0 : 1;
        rig.Launch(wait: false);
        rig.RunUntil(() => isReached);
        rig.Server.Stop();

        rig.RunUntil(static () => SceneManager.FindComponent<AppLoadingErrorEventHandler>()!.connectionLostPopup.ActiveSelf, within: 19);
        Assert.False(rig.IsLoaded);

        rig.Line.Copies = null;
        rig.Server.Start();
        rig.Restart();
        Assert.NotEmpty(ServiceLocator.MainConfig.tables);
    }

    [Fact]
    public void AnotherLoginDuringTheStartWithoutAManifestGivesTheLoadingErrorToo()
    {
        using var rig = new GameRig(new() { Start = false });
        var manifests = 0;
        rig.Line.Alter = message => message switch
        {
            { Name: "Ban_GetData" } when manifests == 1 => [message.Failure(new(CallFailure.Unauthorized, "Over"))],
            { Kind: EnvelopeKind.Push } => RecordJson.Read<Notification>(message.Payload).code switch
            {
                PushCode.ConfigManifest => manifests++ == 0 ? [message] : [],
                PushCode.WholeInventory when manifests == 1 => [],
                _ => [message],
            },
            _ => [message],
        };
        rig.Line.AlterReply = (_, reply) => manifests == 0 || !reply.Text.Contains("\"userId\":\"") ? reply
            : new(reply.Status, System.Text.Encoding.UTF8.GetBytes(reply.Text.Replace("\"userId\":\"", "\"userId\":\"x")));
        rig.Launch(wait: false);

        rig.RunUntil(() => rig.Shows("retry"));
        Assert.Equal(2, manifests);
    }

    [Fact]
    public void ASlowLineIsNotCalledALostOneWhileTheConfigurationComes()
    {
        using var rig = new GameRig(new() { Start = false });
        rig.Line.Delay = static message => TimeSpan.FromSeconds(message.Name == "readConfigObjects" ? 4 : 0.1);
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.IsLoaded || rig.Shows("retry"));
        Assert.True(rig.IsLoaded);
    }

    /// <param name="isNewcomer">
    /// The server makes no more players for this address. Otherwise only the first try came at a busy moment, and later the line broke.
    /// </param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoIsOneTooManyReadsSoAndWhoseLineBreaksGoesOnWithIt(bool isNewcomer)
    {
        using var rig = new GameRig(new() { Start = false });
        var (tries, isOpening) = (0, false);
        rig.Line.Intercept = call =>
            call.Path == WebPath.SignIn && (isNewcomer ? call.Text!.Contains("\"create\":true", StringComparison.Ordinal) : tries++ == 0)
                ? WebReply.Failure(CallFailure.TooMany, "Too many")
                : null;
        rig.Line.Copies = message => (isOpening |= message.Name == "openapp") ? 0 : 1;
        rig.Launch(wait: false);
        rig.RunUntil(() => isOpening || rig.Shows("retry"));
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.RunUntil(() => rig.Shows("retry"));
        rig.Run(10);
        Assert.Equal((isNewcomer ? "loading_error_too_many" : "loading_error_text").GetLocalization(),
            SceneManager.FindComponent<AppLoadingErrorEventHandler>()!.description!.Text);

        (rig.Line.Copies, rig.Line.IsDown) = (null, false);
        rig.Run(20);
        Assert.Equal(!isNewcomer, rig.IsLoaded);
    }

    [Fact]
    public void WhoDoesNotKnowTheServersKeyReadsThatAndNotOfALostLine()
    {
        using var rig = new GameRig(new() { Start = false, Server = static server => server.Settings.serverKey = "our table" });
        rig.Launch(wait: false);
        rig.RunUntil(() => rig.Shows("retry"));
        Assert.Equal("login_needs_key".GetLocalization(), SceneManager.FindComponent<AppLoadingErrorEventHandler>()!.description!.Text);
    }

    [Fact]
    public void AnotherAccountFindsNothingOfTheFormerAfterTheRestart()
    {
        using var rig = new GameRig(new() { Coins = 5000 });
        var former = rig.UserId;
        rig.OnServer(static player => player.Wallet.Add("coins", 777, because: "test"));
        rig.Run(0.2);
        var getters = GenericRunTimeDataGetter.GettersOfTheGame();
        _ = Services.Get<ISorvelClient>().RpcAsync("GetSafeDate");

        File.Delete(Path.Combine(Application.PersistentDataPath, "device-secret"));
        rig.Restart();

        Assert.NotEqual(former, rig.UserId);
        Assert.Equal(5000, Services.Get<ISorvelInventory>().GetCurrency("coins"));
        Assert.Empty(GenericRunTimeDataGetter.GettersOfTheGame().Intersect(getters));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void ACallWhoseTimeIsOverLeadsHomeWithAMessage()
    {
        using var rig = new GameRig(new() { Coins = 5000 });
        rig.Line.Copies = static message => message.Name == "GetSafeDate" ? 0 : 1;
        var toasts = new List<string>();
        void OnToast(string text, ToastType type, float seconds, Transform? anchor) => toasts.Add(text);
        ToastManager.OnShow += OnToast;
        rig.Open("StoreV3Panel");

        var call = ServerEventHandler.CallEventAsync<GetSafeDateEventDataInput, GetSafeDateEventDataOutput>(new());
        rig.RunUntil(() => call.IsCompleted, within: 31, frame: 0.25);
        rig.WaitFor("HomePanel", within: 3);
        ToastManager.OnShow -= OnToast;

        Assert.IsType<TimeoutException>(call.Exception?.InnerException);
        Assert.Equal(["RequestError".GetLocalization()], toasts);
    }

    [Fact]
    public void ConfiguredPhrasesReplaceTheGamesOwn()
    {
        using var rig = new GameRig(new()
        {
            Language = "French",
            Server = static server => server.Catalogue.Edit("configuration/language", static json => json["translations.RequestError"] =
                System.Text.Json.Nodes.JsonNode.Parse("""{"values":[{"language":"French","translation":"Zut alors"}]}""")),
        });
        Assert.Equal("Zut alors", "RequestError".GetLocalization());
    }

    [Fact]
    public void OnlyAnotherDeviceOfTheSamePlayerBringsTheWarningWhoseButtonQuits()
    {
        using var rig = new GameRig(new() { Coins = 5000 });
        var first = rig.Scene;
        var claim = new SetDeviceAuthenticatedEventDataInput { device = new() { id = "the other one" } };
        rig.Server.NewRobot().Call<BaseDataOutput>(claim.EventName, claim);
        rig.Minimise();
        rig.Minimise(false);
        rig.Run(1);
        Assert.Equal(first, rig.Scene);

        var twin = rig.NewTwin();
        twin.Call<BaseDataOutput>(claim.EventName, claim);
        rig.WaitFor("WarningPopup");
        World.Focus(true);
        rig.Back();
        rig.Run(1);
        Assert.Equal("WarningPopup", rig.Scene);
        // A match that was just found opens its screen in the same way.
        rig.Open("StoreV3Panel");
        rig.Run(1);

        Assert.Equal("WarningPopup", rig.Scene);
        Assert.Empty(twin.Pushes<LastPlatform>(PushCode.SessionTaken));
        rig.Click("confirm");
        rig.RunUntil(static () => Application.IsQuitRequested, within: 2);
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void AnotherDevicesTakeoverReachesAGameThatWasOfflineThenAndNoneThatBeginsAfterwards()
    {
        using var rig = new GameRig(new() { Coins = 5000 });
        var claim = new SetDeviceAuthenticatedEventDataInput { device = new() { id = "the other one" } };
        var twin = rig.NewTwin();
        rig.Line.IsDown = true;
        rig.Line.Cut();
        rig.Run(1);
        twin.Call<BaseDataOutput>(claim.EventName, claim);
        rig.Line.IsDown = false;
        rig.WaitFor("WarningPopup");

        rig.Relaunch();
        rig.Run(2);
        Assert.NotEqual("WarningPopup", rig.Scene);
    }
}
