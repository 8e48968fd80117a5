using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Tools;
using Harbinet.Ui;
using Zivazo;
using static Harbinet.Ui.Kit;

namespace Harbinet.Tests.App;

public sealed class NavigationTests : IDisposable
{
    const string Home = "HomePanel";

    readonly GameRig rig = new(new() { Size = (540, 960) });

    public NavigationTests()
    {
        foreach (var name in (string[])["TestAPanel", "TestBPanel"])
            SceneManager.Register(name, new PlainPanel().BuildScene);
        foreach (var name in (string[])["TestAPopup", "TestBPopup"])
            SceneManager.Register(name, new PlainPopup().BuildScene);
        SceneManager.Register("TestBrokenPanel", static _ => throw new InvalidOperationException("broken"));
        MainThread.Claim();
    }

    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    public void Dispose() => rig.Dispose();

    /// <param name="way">Scenes that are opened one after the other, without "Test" in front; "-" is the back key.</param>
    /// <param name="shown">All that are in sight at the end, the one in front last.</param>
    [Theory]
    [InlineData("APanel BPanel -", "APanel")]
    [InlineData("APanel BPanel APanel -", Home)]
    [InlineData("APanel APopup", "APanel APopup")]
    [InlineData("APopup BPopup", Home + " BPopup")]
    [InlineData("APopup BPopup -", Home + " APopup")]
    [InlineData("APopup BPopup - -", Home)]
    [InlineData("APanel APopup BPanel -", "APanel")]
    [InlineData("APanel APopup BPopup BPanel -", "APanel")]
    public void TheWayLeadsThere(string way, string shown)
    {
        foreach (var step in way.Split(' '))
        {
            if (step == "-")
                rig.Back();
            else
                rig.Open("Test" + step);
        }

        rig.Run(0.3);
        var inSight = SceneManager.Scenes.Where(static scene => scene.Roots.Any(static root => root.ActiveSelf))
            .Select(static scene => scene.Name).ToList();
        Assert.Equal((shown, inSight[^1]), (string.Join(' ', inSight).Replace("Test", ""), rig.Scene));
        Assert.Equal(rig.Scene.IsPopupName(), rig.Shows("beside"));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void BackReopensAPopupWithWhatItSaid()
    {
        rig.Open("TestAPopup", new Words("first"));
        rig.Open("TestBPopup", new Words("second"));
        rig.Back();
        Assert.Equal("first", rig.TextOf("words"));
    }

    /// <param name="way">As above; "=" opens the first popup with something else to say.</param>
    [Theory]
    [InlineData("BPopup", 0)]
    [InlineData("BPopup -", 0)]
    [InlineData("BPopup - -", 1)]
    [InlineData("BPopup BPanel", 1)]
    [InlineData("BPanel -", 1)]
    [InlineData("=", 1)]
    [InlineData("BPopup = -", 1)]
    public void WhatHangsOnAPopupEndsWhenItIsLeftAndNotWhenItIsCovered(string way, int ends)
    {
        var first = new Awaited();
        rig.Open("TestAPanel");
        rig.Open("TestAPopup", first);
        foreach (var step in way.Split(' '))
            if (step == "-")
                rig.Back();
            else
                rig.Open(step == "=" ? "TestAPopup" : "Test" + step, step == "=" ? new Words("second") : null);
        Assert.Equal(ends, first.Ends);
    }

    /// <param name="next">What the popup makes room for, as it is asked for again.</param>
    [Theory]
    [InlineData("TestAPanel", false)]
    [InlineData("TestAPanel", true)]
    [InlineData("TestBPopup", false)]
    [InlineData("TestBPopup", true)]
    public void WhatHangsOnAPopupThatComesAgainEndsOnce(string next, bool withTheSame)
    {
        var first = new Awaited();
        var second = withTheSame ? first : new Awaited();
        rig.Open("TestAPopup", first);
        Navigation.EnqueueNavigation(next);
        Navigation.EnqueueNavigation("TestAPopup", second);
        rig.Settle();
        Assert.Equal(("TestAPopup", withTheSame ? 0 : 1, 0), (rig.Scene, first.Ends, second.Ends));
        rig.Back();
        rig.Open("TestAPanel");
        Assert.Equal((1, 1), (first.Ends, second.Ends));
    }

    [Fact]
    public void TwoWarningsAtOnceAreBothSeen()
    {
        rig.Step();
        Navigation.EnqueueNavigation("TestAPopup", new Words("first"));
        Navigation.EnqueueNavigation("TestAPopup", new Words("second"));
        List<string> seen = [];
        for (rig.Settle(); rig.Scene != Home; rig.Back())
            seen.Add(rig.TextOf("words"));
        Assert.Equal(["first", "second"], seen);
    }

    [Fact]
    public void AHastyDoubleClickClosesOnePopupAndTapsDontPileUp()
    {
        rig.Open("TestAPanel");
        Navigation.NavigateImmediate("TestAPopup");
        Navigation.NavigateImmediate("TestBPopup");
        rig.Run(0.15);
        rig.Click("close");
        rig.Click("close");
        rig.Run(2);
        Assert.Equal("TestAPanel", rig.Scene);
    }

    [Fact]
    public void AScreenThatTripsAsItIsClosedCanBeClosedAgain()
    {
        rig.Open("TestAPopup");
        var asked = 0;
        Navigation.SetNavigationBackRule(() => asked++ > 0 ? true : throw new InvalidOperationException("trips"));
        foreach (var shown in (string[])["TestAPopup", Home])
        {
            rig.Tap("close");
            rig.Run(1);
            Assert.Equal(shown, rig.Scene);
        }
    }

    [Fact]
    public void WhatWasToBeLeftIsAllThatIsLeft()
    {
        rig.Open("TestAPanel");
        // It has gone home by itself by the time when the player may navigate.
        Navigation.EnqueueNavigation(Home);
        Navigation.EnqueueNavigationBack();
        Navigation.EnqueueNavigationBack();
        rig.Run(2);
        Assert.Equal(Home, rig.Scene);
        // A popup that finds nothing to say has asked before it was in front.
        rig.Open("TestAPopup", new Words("leave"));
        rig.Run(1);
        Assert.Equal(Home, rig.Scene);
    }

    [Fact]
    public void APanelWhoseTimeIsUpStaysUntilThePlayerHasClosedWhatLiesOverIt()
    {
        rig.Open("TestAPanel");
        var panel = NavigationSystem.GetActiveSceneController()!;
        rig.Open("TestAPopup");
        panel.LeaveOnceOnTop();
        panel.LeaveOnceOnTop();
        rig.Run(3);
        Assert.Equal("TestAPopup", rig.Scene);
        rig.Back();
        rig.Run(2);
        Assert.Equal(Home, rig.Scene);
    }

    /// <summary>A popup may come by itself, just as the player clicks what is below.</summary>
    [Fact]
    public void AClickBesideClosesThePopupOnceItHasBeenSeenAndReachesNothingBelow()
    {
        rig.Open("TestAPopup");
        PointerInput.Move(20, 480);
        foreach (var shown in (string[])["TestAPopup", Home])
        {
            PointerInput.Press();
            rig.Step();
            PointerInput.Release();
            rig.Run(1);
            Assert.Equal(shown, rig.Scene);
        }
    }

    [Fact]
    public void BackCanBeBlockedForAWhileAndThenLeadElsewhere()
    {
        rig.Open("TestAPanel");
        var screen = NavigationSystem.GetActiveSceneController()!;
        screen.backBehaviour = BackBehaviour.BlockedForTime;
        screen.afterBlockBehaviour = BackBehaviour.Redirect;
        screen.redirectedScene = "TestBPanel";
        rig.Back();
        Assert.Equal("TestAPanel", rig.Scene);
        rig.Run(2);
        rig.Back();
        Assert.Equal("TestBPanel", rig.Scene);
    }

    [Fact]
    public void ARuleRefusesUntilItIsRemoved()
    {
        Func<bool> never = static () => false;
        Navigation.SetNavigationRule(never);
        rig.Open("TestAPanel");
        Assert.Equal((Home, true), (rig.Scene, Navigation.IsNavigationQueueEmpty));
        Navigation.RemoveNavigationRule(never);
        rig.Open("TestBPanel");
        Assert.Equal("TestBPanel", rig.Scene);
    }

    [Theory]
    [InlineData("TestBrokenPanel", Home)]
    [InlineData("NoSuchPanel", "TestAPanel")]
    public void AScreenThatCantBeShownIsReportedAndTheGameGoesOn(string scene, string shownInstead)
    {
        rig.Open("TestAPanel");
        rig.Open(scene);
        Assert.Equal(shownInstead, rig.Scene);
        Assert.Single(rig.Errors);
        rig.Open("TestBPanel");
        Assert.Equal("TestBPanel", rig.Scene);
    }

    [Fact]
    public void AuthoritiesAreAskedByPriorityUntilOneBreaks()
    {
        List<string> asked = [];
        var runner = new SceneObject("runner").AddComponent<AuthorityRunner>();
        Add("low", 1, runner.Transform);
        Add("elsewhere", 120, null).SetActive(false);
        Add("own", 120, runner.Transform);
        Add("asleep", 500, runner.Transform).SetActive(false);
        Add("breaks", 50, runner.Transform);
        runner.Run(new CloseHomePopup());
        runner.Run(new EnterPanel());
        Assert.Equal(["own", "elsewhere", "breaks"], asked);

        SceneObject Add(string name, float priority, Transform? parent) =>
            new SceneObject(name, parent).AddComponent<Asked>(it => (it.Rank, it.Notes) = (priority, asked)).SceneObject;
    }

    sealed record Words(string Text) : ISceneContext;

    sealed class Awaited : IEndingContext
    {
        public int Ends { get; private set; }

        public void OnLeft() => Ends++;
    }

    sealed class Asked : CrossSceneAuthority, IEntryPointHandler<EnterPanel>
    {
        public float Rank;
        public List<string> Notes = [];

        public override float Priority => Rank;

        public AuthorityDirective Execute(EnterPanel entryPoint)
        {
            Notes.Add(Name);
            return Name == "breaks" ? AuthorityDirective.Break : AuthorityDirective.Continue;
        }
    }

    sealed class Saying : PopupSceneController
    {
        public TextLabel Label = null!;

        public override void SetContext(ISceneContext? context)
        {
            Label.Text = (context as Words)?.Text ?? "";
            if (Label.Text == "leave")
                Navigation.EnqueueNavigationBack();
        }
    }

    sealed class PlainPanel : PanelScene<PanelSceneController>
    {
        protected override Element Content(PanelSceneController screen) => Area();
    }

    sealed class PlainPopup : PopupScene<Saying>
    {
        protected override PopupShape? Shape => new PopupShape(new(600, 600));

        protected override Element Content(Saying popup) =>
            PopupPanel("", popup.Close, false, Text("").Named("words").Out<TextLabel>(built => popup.Label = built));
    }
}
