using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zivazo;

/// <summary>
/// Marks a member of the <see cref="ServiceLocator"/> that must be there before anybody asks: one that listens, or acts by itself.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AtStartAttribute : Attribute;

/// <summary>
/// The one way to what the whole game shares. Each area adds its members in a file of its own, one line for each. A member
/// is made when it is first read and lasts until the game restarts; one that is disposable is disposed then.
/// </summary>
public sealed partial class ServiceLocator : Component
{
    static readonly Dictionary<(string Member, Type Type), object> Members = [];
    static readonly HashSet<IDisposable> Disposed = [];

    static ServiceLocator? Instance;

    /// <summary>Answers what the shell asks of the game that stands on it; the same for every start.</summary>
    public static IFeatures Features { get; set; } = null!;

    bool isEnding;

    static ServiceLocator() => World.Emptied += Forget;

    /// <summary>False before the game has started, and where a screen is shown on its own.</summary>
    public static bool HasInstance => Instance.IsPresent();

    /// <summary>A plain object that lasts until the restart. Any class may keep what would be static state this way.</summary>
    public static T Kept<T>([CallerMemberName] string member = "") where T : class, new() => Kept(static () => new T(), member);

    /// <inheritdoc cref="Kept{T}(string)"/>
    public static T Kept<T>(Func<T> make, [CallerMemberName] string member = "") where T : class =>
        Existing<T>(member) ?? Keep(make(), member);

    /// <summary>The member if it has been made; never makes it.</summary>
    public static T? Existing<T>([CallerMemberName] string member = "") where T : class =>
        (T?)Members.GetValueOrDefault((member, typeof(T)));

    /// <summary>For setters: this is the member from now on, until the restart. None lets it be made anew.</summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(value))]
    public static T? Keep<T>(T? value, [CallerMemberName] string member = "") where T : class
    {
        if (value is null)
            Members.Remove((member, typeof(T)));
        else
            Members[(member, typeof(T))] = value;
        return value;
    }

    /// <summary>A component on an object of its own below the locator's, set up before it wakes.</summary>
    public static T Attached<T>(Action<T>? setUp = null, [CallerMemberName] string member = "") where T : Component, new() =>
        Existing<T>(member) ?? Attach(Instance.OrNull()?.Transform, setUp, member);

    /// <summary>The downloader of a content pack. Marked <see cref="AtStartAttribute"/>, it is a step of every start-up.</summary>
    public static T Downloader<T>(Action<T>? setUp = null, [CallerMemberName] string member = "") where T : AppLoadingOperation, new() =>
        Existing<T>(member) ?? Attach(AssetBundleManager.Transform, setUp, member);

    static T Attach<T>(Transform? parent, Action<T>? setUp, string member) where T : Component, new()
    {
        // It is kept before it wakes, since it may ask for members that ask for it.
        var holder = new SceneObject(member, parent, active: false);
        var component = Keep(holder.AddComponent(setUp ?? (static _ => { })), member);
        if (parent is null)
            DontDestroyOnLoadManager.DontDestroyOnLoad(holder);
        // What is asked for while everything goes never wakes.
        holder.SetActive(Instance is not { isEnding: true });
        return component;
    }

    /// <summary>
    /// Ends all members. Until then they can be read, so whatever goes with the restart can still take its leave of them.
    /// </summary>
    public static void Forget()
    {
        DisposeMembers();
        Members.Clear();
        Disposed.Clear();
        Instance = null;
    }

    static void DisposeMembers()
    {
        foreach (var member in Members.Values.Reverse().OfType<IDisposable>().ToArray().Where(Disposed.Add))
            ExceptionHandler.Guard(member.Dispose);
    }

    /// <summary>Before the backend's services go, which the members may still be listening to.</summary>
    protected override void OnDestroy()
    {
        isEnding = true;
        if (Instance == this)
            DisposeMembers();
    }

    protected override void OnWakeUp()
    {
        if (HasInstance)
            Destroy(SceneObject);
        else
            Instance = this;
    }

    /// <summary>The first scene is awake by now, and with it the backend's services.</summary>
    protected override void OnStart()
    {
        if (Instance != this)
            return;
        foreach (var (_, getter) in LocatorMembers.All.Where(static member => member.Declared.IsDefined(typeof(AtStartAttribute))))
            ExceptionHandler.Guard(() => getter.Invoke(null, null));
    }
}
