namespace Harbinet.FoundationEngine.StateMachine;

/// <summary>A state of a <see cref="SceneStateMachineController"/>: its object is on while the state lasts.</summary>
public class SceneStateController : Component
{
    public Transition[] transitions = [];
    public SceneEvent onEnter = new();
    public SceneEvent onExit = new();

    public class Transition
    {
        public string trigger = "";
        public SceneStateController? destination;
        public SceneEvent action = new();
    }
}

/// <summary>Goes from state to state when the triggers of their transitions are fired.</summary>
public class SceneStateMachineController : Component
{
    public SceneStateController[] states = [];
    public SceneStateController? initialState;

    SceneStateController? currentState;

    /// <summary>Back to the initial state.</summary>
    public void Setup()
    {
        if (!initialState.IsPresent())
            return;
        currentState = initialState;
        ShowCurrent();
        currentState.onEnter.Invoke();
    }

    /// <summary>Takes the current state's transition of that name; without one nothing happens.</summary>
    public void Fire(string trigger)
    {
        var previous = currentState;
        if (Array.Find(previous?.transitions ?? [], transition => transition.trigger == trigger) is not { destination: { } next } taken
            || next == previous)
            return;
        currentState = next;
        previous!.onExit.Invoke();
        ShowCurrent();
        taken.action.Invoke();
        next.onEnter.Invoke();
    }

    protected override void OnWakeUp() => Setup();

    void ShowCurrent()
    {
        foreach (var state in states)
            state.SetActiveIfNot(state == currentState);
    }
}
