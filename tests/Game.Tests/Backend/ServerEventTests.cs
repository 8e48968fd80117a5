using Harbinet.Engine;
using Harbinet.Protocol;
using Zivazo;

namespace Harbinet.Tests.Backend;

public sealed class ServerEventTests : ClientTests
{
    readonly List<string> heard = [];

    [Theory]
    // The answer, the callbacks that run, and how often it is reported.
    [InlineData("", "then finally", 0)]
    [InlineData("{'error':'text'}", "then finally", 0)]
    [InlineData("{'error':{'id':'','isFatal':true,'showToast':true,'toastLocalizationErrorKey':'RequestError'}}", "then finally", 0)]
    [InlineData("{'error':{'id':7,'error':'The pantry is empty'}}", "then finally", 0)]
    [InlineData("{'error':{'id':'x','sendToFirebase':true,'showToast':true,'toastLocalizationErrorKey':'RequestError'}}", "toast then finally", 1)]
    [InlineData("{'error':{'id':'x','isFatal':true}}", "ServerErrorException finally", 1)]
    [InlineData("{'error':{'id':'x','isFatal':true,'sendToFirebase':true}}", "ServerErrorException finally", 2)]
    [InlineData("<html>", "JsonReaderException finally", 1)]
    public void OnlyAFatalErrorWithAnIdFailsTheCall(string answer, string callbacks, int reports)
    {
        void OnToast(string text, ToastType type, float seconds, Transform? anchor) => heard.Add("toast");
        SharedParts.Ensure();
        ToastManager.OnShow += OnToast;
        rig.Line.Rewrite = (_, _) => answer.Replace('\'', '"');

        Send();
        Assert.Empty(heard);
        World.Run(0.2);
        ToastManager.OnShow -= OnToast;

        Assert.Equal((callbacks, reports), (string.Join(' ', heard), errors.Texts.Count(static text => !text.Contains("Toast exception"))));
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void WhoeverHasWaitedHearsOfAFailureThatNobodyCatches(bool hasWaited, int toasts)
    {
        void OnToast(string text, ToastType type, float seconds, Transform? anchor) => heard.Add(text);
        SharedParts.Ensure();
        ToastManager.OnShow += OnToast;
        rig.Line.Answer = static call => call.Failure(new(CallFailure.NotFound, "There is no such call"));

        ServerEventHandler.GetEvent<GetSafeDateEventDataInput, GetSafeDateEventDataOutput>().ShowBlackOverlay(hasWaited).Send(new());
        World.Run(0.2);
        ToastManager.OnShow -= OnToast;

        Assert.Equal(Enumerable.Repeat("RequestError".GetLocalization(), toasts), heard);
    }

    [Theory]
    [InlineData(null, 30.0)]
    [InlineData(2.0, 2.0)]
    [InlineData(0.0, null)]
    public void ATimeOutRunsOnlyCatchFreesTheScreenAndDropsTheLateAnswer(double? seconds, double? limit)
    {
        SharedParts.Ensure();
        rig.Line.Local.Delay = static message => TimeSpan.FromSeconds(message.Kind == EnvelopeKind.Answer ? 32 : 0);
        Send(timeout: seconds is { } given ? TimeSpan.FromSeconds(given) : null);

        World.Run((limit ?? 30) - 0.5, 0.25);
        Assert.Empty(heard);
        Assert.True(BlackOverlayLoadingComponent.Instance!.container.ActiveSelf);
        World.Run(35, 0.25);

        Assert.Equal(limit is null ? "then finally" : "TimeoutException", string.Join(' ', heard));
        Assert.False(BlackOverlayLoadingComponent.Instance.container.ActiveSelf);
    }

    [Fact]
    public void ACancelledCallAndOneWhoseOwnerIsGoneTellNobody()
    {
        var cancelled = Send(cancellation: new(TimeSpan.Zero));
        Assert.Empty(rig.Line.Sent);
        var owner = new SceneObject("owner").AddComponent<CanvasGroup>();
        var orphan = Send(owner);
        EngineObject.Destroy(owner.SceneObject);
        World.Run(0.2);

        Assert.Empty(heard);
        Assert.Equal((EventState.Ended, EventState.Ended), (cancelled.EventState, orphan.EventState));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ACancelledCallFreesTheScreenAndWhoeverAwaitsItBeforeItsAnswerComes(bool hasLimit)
    {
        SharedParts.Ensure();
        rig.Line.Local.Delay = static message => TimeSpan.FromSeconds(message.Kind == EnvelopeKind.Answer ? 5 : 0);
        using var cancellation = new CancellationTokenSource();
        var call = ServerEventHandler.CallEventAsync<GetSafeDateEventDataInput, GetSafeDateEventDataOutput>(
            new(), hasLimit ? null : TimeSpan.Zero, cancellation: cancellation);

        World.Run(1);
        Assert.False(call.IsCompleted);
        cancellation.Cancel();
        World.Run(1);

        Assert.True(call.IsCanceled);
        Assert.False(BlackOverlayLoadingComponent.Instance!.container.ActiveSelf);
        World.Run(5, 0.25);
        Assert.Empty(errors.Texts);
    }

    [Fact]
    public void AFailureIsReportedOnceThoughWhoeverAwaitedItLetsItGo()
    {
        var crashes = new List<string>();
        ServiceLocator.CrashReports.Told += crashes.Add;
        rig.Line.Answer = static call => call.Failure(new(CallFailure.NotFound, "There is no such call"));
        ServerEventHandler.CallEventAsync<GetSafeDateEventDataInput, GetSafeDateEventDataOutput>(new()).Forget();
        World.Run(0.2);
        Assert.Single(errors.Texts);
        Assert.Equal(["RecordException type=RpcException"], crashes);
    }

    [Fact]
    public void AFaultInACallbackReachesCatch()
    {
        Send().Then(static _ => throw new InvalidOperationException()).Then(_ => heard.Add("too late"));
        World.Run(0.2);
        Assert.Equal(["then", "InvalidOperationException", "finally"], heard);
    }

    [Fact]
    public void ConfiguredRetriesGoByTheGamesNameOfTheCall()
    {
        ServiceLocator.MainConfig.analyticsLoggerConfig.RpcRetryParams =
        [
            new() { rpcName = "Match_Start", maxAttempts = 5 },
            new() { rpcName = "StartMatch", maxAttempts = 1, isSendingLogIssueMessage = true }
        ];
        rig.Line.Answer = static call => call.Failure(new(CallFailure.Unavailable, "Busy"));

        var call = ServerEventHandler.CallEventAsync<StartMatchEventDataInput, BaseDataOutput>(new());

        Assert.Throws<RpcException>(() => rig.Await(call));
        Assert.Equal(["Match_Start", "Match_Start"], rig.Line.Sent.Select(static sent => sent.Name));
        Assert.StartsWith(
            $"{{\"appVersion\":\"{Application.Version}\",\"bundleID\":\"{Application.Identifier}\",", rig.Line.Sent[0].Payload);
        Assert.Contains("Rpc: StartMatch - Retry 1", errors.Texts[0]);
    }

    [Fact]
    public void ATrackedCallsTransactionLastsUntilTheNextOfItsName()
    {
        rig.Line.Answer = static call => call.Answer("""{"transactionDelta":{"coins":-5}}""");
        rig.Await(rig.Client.RpcAsync<object, BaseDataOutput>("luckywheel_consumeall", new { }));
        rig.Await(rig.Client.RpcAsync("Another"));
        Assert.NotNull(rig.Client.GetLatestTransactionForRpc(TrackedRpcTransactions.LuckyWheel_ConsumeAll));

        rig.Line.Answer = static call => call.Failure(new(CallFailure.NotFound, "No such wheel"));
        Assert.Throws<RpcException>(() => rig.Await(rig.Client.RpcAsync("LuckyWheel_ConsumeAll")));
        Assert.Null(rig.Client.GetLatestTransactionForRpc(TrackedRpcTransactions.LuckyWheel_ConsumeAll));
    }

    IServerEvent<GetSafeDateEventDataInput, GetSafeDateEventDataOutput> Send(
        Component? owner = null, CancellationTokenSource? cancellation = null, TimeSpan? timeout = null)
    {
        var call = ServerEventHandler.GetEvent<GetSafeDateEventDataInput, GetSafeDateEventDataOutput>(owner, cancellation)
            .Then(_ => heard.Add("then"))
            .Catch(error => heard.Add(error.GetType().Name))
            .Finally(() => heard.Add("finally"));
        call.Send(new(), timeout);
        return call;
    }
}
