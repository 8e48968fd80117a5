namespace Zivazo;

/// <summary>A component of which there is one. Whoever asks for it first gets the one in the open scenes, or makes it.</summary>
public abstract class IZSingleton<T> : Component where T : IZSingleton<T>, new()
{
    static T? _instance;
    static int destroyedInFrame = -1;

    /// <summary>Stays when its scene goes.</summary>
    public bool isPersistent;

    bool isTaken;

    static IZSingleton() => World.Emptied += static () => destroyedInFrame = -1;

    public static bool Exist => _instance.IsPresent();

    /// <summary>While one goes, nobody makes another: the objects that go with it may still ask for it.</summary>
    public static bool IsDestroying => destroyedInFrame == Time.FrameCount || World.IsQuitting;

    public static T Instance
    {
        get
        {
            if (_instance.IsPresent() || IsDestroying)
                return _instance!;
            (SceneManager.FindComponent<T>(includeInactive: true) ?? new SceneObject(typeof(T).Name).AddComponent<T>()).Take();
            return _instance!;
        }
    }

    /// <summary>Once, on the one that is used.</summary>
    protected virtual void OnAwake() { }

    protected sealed override void OnWakeUp()
    {
        if (_instance.IsPresent() && _instance != this)
        {
            Destroy(SceneObject);
            return;
        }

        Take();
        if (isPersistent)
            DontDestroyOnLoadManager.DontDestroyOnLoad(SceneObject);
    }

    protected override void OnDestroy()
    {
        if (_instance == this)
            destroyedInFrame = Time.FrameCount;
    }

    /// <summary>Becomes the one, which may be before the object is active and wakes up.</summary>
    void Take()
    {
        if (isTaken)
            return;
        isTaken = true;
        _instance = (T)this;
        OnAwake();
    }
}
