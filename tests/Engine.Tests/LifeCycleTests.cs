using System.Collections;
using System.Numerics;

namespace Harbinet.Tests;

public sealed class LifeCycleTests : IDisposable
{
    static readonly List<string> Calls = [];

    public LifeCycleTests()
    {
        World.Reset();
        Calls.Clear();
        Log.Echo = false;
    }

    public void Dispose() => World.Reset();

    sealed class Probe : Component
    {
        protected override void OnWakeUp() => Calls.Add("wake " + Name);
        protected override void OnEnable() => Calls.Add("enable " + Name);
        protected override void OnStart() => Calls.Add("start " + Name);
        protected internal override void OnUpdate() => Calls.Add("update " + Name);
        protected internal override void OnLateUpdate() => Calls.Add("late " + Name);
        protected override void OnDisable() => Calls.Add("disable " + Name);
        protected override void OnDestroy() => Calls.Add("destroy " + Name);
        protected override void OnEnd() => Calls.Add("end " + Name);
        protected internal override void OnRectChanged() => Calls.Add("rect " + Name);
    }

    static string Taken()
    {
        var text = string.Join(", ", Calls);
        Calls.Clear();
        return text;
    }

    [Fact]
    public void CallsComeInOrderFromWakingToDestruction()
    {
        var parent = new SceneObject("p", active: false);
        parent.AddComponent<Probe>();
        new SceneObject("c", parent.Transform).AddComponent<Probe>();
        Assert.Equal("", Taken());

        parent.SetActive(true);
        Assert.Equal("wake p, enable p, wake c, enable c", Taken());

        World.Run(0.01, 0.01);
        Assert.Equal("start p, start c, update p, update c, late p, late c", Taken());

        EngineObject.Destroy(parent);
        Assert.True(parent.IsPresent());
        World.Run(0.01, 0.01);
        Assert.False(parent.IsPresent());
        Assert.Equal("update p, update c, late p, late c, disable c, destroy c, end c, disable p, destroy p, end p", Taken());

        new SceneObject("sleeper", active: false).AddComponent<Probe>();
        World.Reset();
        Assert.Equal("end sleeper", Taken());
    }

    sealed class Guest : Component
    {
        public SceneEvent? Bell;
        protected override void OnEnable() => ListenWhileEnabled(Bell, Hear);
        protected override void OnDisable() => Bell?.Invoke();
        void Hear() => Calls.Add("heard");
    }

    [Fact]
    public void WhoListensWhileEnabledHearsNothingElse()
    {
        var (first, second) = (new SceneEvent(), new SceneEvent());
        var guest = new SceneObject("guest").AddComponent<Guest>(it => it.Bell = first);
        first.Invoke();
        Assert.Equal("heard", Taken());

        // It leaves the event that it came to, whatever stands in the field by now.
        guest.Bell = second;
        guest.Enabled = false;
        first.Invoke();
        second.Invoke();
        Assert.Equal("", Taken());

        guest.Enabled = true;
        second.Invoke();
        Assert.Equal("heard", Taken());
        EngineObject.DestroyImmediate(guest.SceneObject);
        second.Invoke();
        Assert.Equal("", Taken());
    }

    [Fact]
    public void RoutinesWaitNestAndCleanUp()
    {
        var host = new SceneObject("host").AddComponent<Probe>();
        IEnumerator Inner()
        {
            Calls.Add("inner");
            yield return new WaitForSeconds(0);
            Calls.Add("inner end");
        }

        IEnumerator Outer()
        {
            try
            {
                Calls.Add("outer");
                yield return Inner();
                yield return new WaitForSeconds(10);
            }
            finally
            {
                Calls.Add("finally");
            }
        }

        Calls.Clear();
        var routine = host.StartRoutine(Outer());
        Assert.Equal("outer, inner", Taken());
        World.Run(0.01, 0.01);
        Assert.Equal("start host, update host, inner end, late host", Taken());
        host.Enabled = false;
        Assert.True(routine.IsRunning);
        host.SceneObject.SetActive(false);
        Assert.Equal("disable host, finally", Taken());
        Assert.Throws<InvalidOperationException>(() => host.StartRoutine(Inner()));
    }

    [Fact]
    public void AFaultStaysWithTheOneWhoMadeIt()
    {
        var host = new SceneObject("host").AddComponent<Probe>();
        IEnumerator Waiting()
        {
            yield return new WaitUntil(static () => throw new InvalidOperationException());
        }

        var routine = host.StartRoutine(Waiting());
        EventSystem.BackPressed += Fail;
        EventSystem.BackPressed += Hear;
        Calls.Clear();
        Keyboard.Press(Key.Escape);
        World.Run(0.02, 0.01);
        EventSystem.BackPressed -= Fail;
        EventSystem.BackPressed -= Hear;
        Assert.Equal("back, start host, update host, late host, update host, late host", Taken());
        Assert.False(routine.IsRunning);

        static void Fail() => throw new InvalidOperationException();
        static void Hear() => Calls.Add("back");
    }

    [Fact]
    public void RectanglesFollowTheirParents()
    {
        var parent = SceneObject.Rect("parent").RectTransform!;
        parent.SizeDelta = new Vector2(200, 100);
        var child = SceneObject.Rect("child", parent).RectTransform!;
        child.Stretch(left: 10, bottom: 20, right: 30, top: 40);
        child.SceneObject.AddComponent<Probe>();
        child.HasChanged = false;
        Calls.Clear();

        parent.SizeDelta = new Vector2(300, 200);

        Assert.Equal(new Vector2(260, 140), child.Size);
        Assert.True(child.HasChanged);
        Assert.Equal("rect child", Taken());
        var corners = new Vector2[4];
        child.GetWorldCorners(corners);
        Assert.Equal(new Vector2(-140, -80), corners[0]);
        Assert.Equal(new Vector2(120, 60), corners[2]);

        var place = child.Position;
        child.SetParent(null);
        Assert.Equal(place, child.Position);
    }

    [Fact]
    public void AHeldSceneBlocksNoOther()
    {
        SceneManager.Register("held", _ => new SceneObject("held root").AddComponent<Probe>());
        SceneManager.Register("free", _ => new SceneObject("free root").AddComponent<Probe>());
        var held = SceneManager.LoadAsync("held");
        held.AllowActivation = false;
        var free = SceneManager.LoadAsync("free");
        World.Run(0.1, 0.02);

        Assert.True(free.IsDone);
        Assert.Equal((0.9f, false), (held.Progress, held.IsDone));
        Assert.DoesNotContain("wake held root", Calls);
        held.AllowActivation = true;
        World.Run(0.02, 0.02);
        Assert.Contains("wake held root", Calls);
    }

    [Fact]
    public void TwoScenesOfOneNameAreRefused() => Assert.Contains($"{typeof(OneHall)} and {typeof(OtherHall)}",
        Assert.Throws<InvalidOperationException>(() => SceneBuilders.Register(typeof(OneHall).Assembly)).Message);

    [Scene("hall")]
    sealed class OneHall : ISceneBuilder
    {
        public void BuildScene(Scene scene) { }
    }

    [Scene("hall")]
    sealed class OtherHall : ISceneBuilder
    {
        public void BuildScene(Scene scene) { }
    }
}
