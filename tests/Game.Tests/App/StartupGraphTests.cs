using Harbinet.App;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.App;

public sealed class StartupGraphTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly LoggedErrors errors = new();
    readonly StartLoadingOperation root;

    public StartupGraphTests()
    {
        Log.Echo = false;
        root = new SceneObject("root").AddComponent<StartLoadingOperation>();
    }

    public void Dispose()
    {
        errors.Dispose();
        stage.Dispose();
    }

    [Fact]
    public void StepsRunAtOnceUnlessTheyWaitForEachOther()
    {
        var (a, b) = (Step("A"), Step("B"));
        var c = Step("C", a, b);
        stage.Step();
        Assert.Equal((1, 1, 0), (a.Runs, b.Runs, c.Runs));
        a.Completed = true;
        stage.Run(0.2);
        Assert.Equal(0, c.Runs);
        b.Completed = true;
        stage.Run(0.2);
        Assert.Equal(1, c.Runs);
    }

    [Fact]
    public void ACycleIsNamedAndNothingRuns()
    {
        var (free, a) = (Step("Free"), Step("A"));
        a.dependencies.Add(Step("B", free, a));
        stage.Step();
        Assert.Contains("there is a cycle : A -> B -> A", Assert.Single(errors.Texts));
        Assert.Equal(0, free.Runs);
    }

    [Fact]
    public void TheShownCountCatchesUpBeforeTheRootGoes()
    {
        List<int> shown = [];
        root.onLoadingStatusChangedEvent.AddListener(status => shown.Add(status.completedOps));
        for (var i = 0; i < 12; i++)
            Step($"{i}").Completed = true;
        stage.Run(1);
        Assert.Equal([0, 1, 2, 3, 8, 10, 11, 12], shown);
        Assert.True(root.IsDestroyed);
    }

    [Fact]
    public void TheNoticeStaysUntilTheLastLateStepHasCompleted()
    {
        var notice = new SceneObject("notice", active: false);
        Manual[] late = [Step("A"), Step("B")];
        foreach (var step in late)
            (step.useTimeoutSystem, step.timeOutSeconds, step.connectionLostGobj) = (true, 2, notice);
        stage.Run(1.9);
        Assert.False(notice.ActiveSelf);
        stage.Run(0.2);
        late[0].Completed = true;
        Assert.True(notice.ActiveSelf);
        late[1].Completed = true;
        Assert.False(notice.ActiveSelf);
        Assert.Equal(2, errors.Texts.Count);
    }

    [Theory]
    [InlineData("2.10", "2.9", true)]
    [InlineData("2.9", "2.9.0", true)]
    [InlineData("2.9", "2.9.1", false)]
    [InlineData("2.x", "2.0", true)]
    [InlineData("1.0.0", "", true)]
    public void VersionsCompareAsNumbers(string installed, string wanted, bool isEnough) =>
        Assert.Equal(isEnough, UpdateRecommandedOperation.IsAtLeast(installed, wanted));

    Manual Step(string name, params AppLoadingOperation[] after) =>
        new SceneObject(name, root.Transform).AddComponent<Manual>(step => step.dependencies.AddRange(after));

    sealed class Manual : AppLoadingOperation
    {
        public int Runs { get; private set; }

        public override void Run() => Runs++;
    }
}
