namespace Harbinet.Tests;

public sealed class AnimatorTests : IDisposable
{
    static readonly List<string> Calls = [];

    readonly SceneObject chest, lid;

    public AnimatorTests()
    {
        World.Reset();
        Calls.Clear();
        chest = Chest();
        lid = chest.Transform.GetChild(0).SceneObject;
    }

    public void Dispose() => World.Reset();

    static SceneObject Chest()
    {
        var chest = new SceneObject("chest");
        _ = new SceneObject("lid", chest.Transform);
        return chest;
    }

    sealed class Diary : AnimatorStateBehaviour
    {
        public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) => Calls.Add("enter " + state.Name);
        public override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) => Calls.Add("exit " + state.Name);
    }

    static AnimatorController Controller()
    {
        var open = new AnimationClip("open")
            .Animate<Transform>("lid", AnimationCurve.Linear((0, 0), (1, 90)), static (lid, angle) => lid.LocalRotation = angle)
            .Call(0.5f, static _ => Calls.Add("half open"));
        return new AnimatorController()
            .State("Closed")
            .State("Opening", open, 1, new Diary())
            .State("Open", null, 1, new Diary())
            .Go("Closed", "Opening", on: "Open")
            .Go("Opening", "Open")
            .Go("Open", "Closed", when: static animator => animator.GetBool("Empty"));
    }

    [Fact]
    public void TriggersEndsOfClipsAndConditionsLeadFromStateToState()
    {
        var animator = chest.AddComponent<Animator>(animator => animator.Controller = Controller());
        World.Run(0.5);
        Assert.Equal("Closed", animator.CurrentState.Name);
        animator.SetTrigger("Open");
        World.Run(0.75);
        Assert.Equal("Opening", animator.CurrentState.Name);
        Assert.InRange(lid.Transform.LocalRotation, 60, 70);
        World.Run(0.5);
        Assert.Equal(("Open", 90f), (animator.CurrentState.Name, lid.Transform.LocalRotation));
        Assert.Equal("enter Opening, half open, exit Opening, enter Open", string.Join(", ", Calls));
        animator.SetBool("Empty", true);
        World.Run(0.1);
        Assert.Equal("Closed", animator.CurrentState.Name);
    }

    [Fact]
    public void AnimatorsThatShareAControllerMoveTheirOwnParts()
    {
        var (controller, other) = (Controller(), Chest());
        chest.AddComponent<Animator>(animator => animator.Controller = controller);
        other.AddComponent<Animator>(animator => animator.Controller = controller).Play("Opening");
        World.Run(0.5);
        Assert.Equal(0, lid.Transform.LocalRotation);
        Assert.InRange(other.Transform.GetChild(0).LocalRotation, 40, 50);
    }

    [Fact]
    public void ParticlesFlyTheirTimeAndStopWithTheirObject()
    {
        var sparks = chest.AddComponent<ParticleSystem>(sparks =>
        {
            sparks.Bursts.Add(new ParticleBurst(0, 5));
            sparks.Bursts.Add(new ParticleBurst(0.5f, 3));
            sparks.Duration = 1;
            sparks.Lifetime = 1;
        });
        Assert.Equal(5, sparks.ParticleCount);
        World.Run(0.6);
        Assert.Equal(8, sparks.ParticleCount);
        World.Run(0.5);
        Assert.Equal((3, true), (sparks.ParticleCount, sparks.IsPlaying));
        World.Run(0.5);
        Assert.True(sparks.IsStopped);
    }

    [Fact]
    public void AStepSequenceMovesItsOwnParts()
    {
        AnimationStep[] steps =
        [
            new("lid", static lid => lid.Transform.TweenScale(2, 1)),
            new("", static chest => chest.Transform.TweenScale(3, 1)),
        ];
        chest.AddComponent<StepSequencePlayer>().Steps.AddRange(steps);
        var own = Chest().AddComponent<StepSequencePlayer>();
        own.Steps.AddRange(steps);
        own.OnStarted.AddListener(() => Calls.Add("started"));
        own.OnFinished.AddListener(() => Calls.Add("finished"));
        Assert.Equal(2, own.Duration);
        own.Play();
        World.Run(2.1);
        Assert.Equal((1f, 3f, 2f), (chest.Transform.LocalScale.X, own.Transform.LocalScale.X, own.Transform.GetChild(0).LocalScale.X));
        Assert.Equal("started, finished", string.Join(", ", Calls));
    }
}
