using System.Collections;
using Harbinet.Foundation.EngineLifecycle.Internal;
using Harbinet.FoundationEngine.DependencyInjection;

namespace Harbinet.Foundation.EngineLifecycle;

// The calls that an implementation can ask for.
public interface IAwake { void Awake(); }
public interface IStart { void Start(); }
public interface IStartAsRoutine { IEnumerator Start(); }
public interface IOnEnable { void OnEnable(); }
public interface IOnDisable { void OnDisable(); }
public interface IOnDestroy { void OnDestroy(); }
public interface IOnApplicationPause { void OnApplicationPause(bool paused); }
public interface IOnApplicationQuit { void OnApplicationQuit(); }
public interface IUpdate { void Update(); }
public interface ILateUpdate { void LateUpdate(); }

/// <summary>Called for each fiftieth of a second that has passed, however long a frame takes.</summary>
public interface IFixedUpdate { void FixedUpdate(); }

/// <summary>Gets its behaviour from a composition root and hands the life-cycle calls on to it.</summary>
public abstract class InjectBehaviour<T> : Component
{
    const double FixedStep = 0.02;

    double sinceFixedStep;

    public T? Implementation { get; set; }

    public virtual bool BindSelf => true;

    protected static CompositionRoot SceneRoot => CachedCompositionRoot.Instance
        ?? throw new InvalidOperationException($"No loaded scene has a composition root that could make a {typeof(T).Name}.");

    protected virtual T Instantiate() => (GetComponentInParent<CompositionRoot>() ?? SceneRoot).Get<T>(this, BindSelf);

    protected override void OnWakeUp()
    {
        Implementation = Instantiate();
        (Implementation as IAwake)?.Awake();
    }

    protected override void OnStart()
    {
        if (Implementation is IStart start)
            start.Start();
        else if (Implementation is IStartAsRoutine routine)
            StartRoutine(routine.Start());
    }

    protected override void OnEnable() => (Implementation as IOnEnable)?.OnEnable();

    protected override void OnDisable() => (Implementation as IOnDisable)?.OnDisable();

    protected override void OnDestroy() => (Implementation as IOnDestroy)?.OnDestroy();

    protected override void OnPause(bool paused) => (Implementation as IOnApplicationPause)?.OnApplicationPause(paused);

    protected override void OnQuit() => (Implementation as IOnApplicationQuit)?.OnApplicationQuit();

    protected override void OnUpdate()
    {
        if (Implementation is IFixedUpdate stepped)
            for (sinceFixedStep += Time.DeltaTime; sinceFixedStep >= FixedStep; sinceFixedStep -= FixedStep)
                stepped.FixedUpdate();
        (Implementation as IUpdate)?.Update();
    }

    protected override void OnLateUpdate() => (Implementation as ILateUpdate)?.LateUpdate();
}

/// <summary>Also hands data of the scene to the composition root.</summary>
public abstract class InjectBehaviour<T, TData> : InjectBehaviour<T>
{
    public TData? data;

    protected override T Instantiate() => SceneRoot.Get<T, TData?>(this, data, BindSelf);
}
