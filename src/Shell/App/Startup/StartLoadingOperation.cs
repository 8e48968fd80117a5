using System.Collections;

namespace Harbinet.App;

/// <param name="name">A step whose completion is told here for the first time, or empty.</param>
public sealed record LoadingStatusEventArgs(int completedOps, int totalOps, string name);

public sealed record LoadingErrorEventArgs(AppLoadingOperation? operation, Exception? error);

public sealed record RegisterBundleDownloaderArgs(IBundleDownloader bundleDownloader);

public sealed class LoadingStatusEvent : SceneEvent<LoadingStatusEventArgs>;

public sealed class LoadingErrorEvent : SceneEvent<LoadingErrorEventArgs>;

public sealed class RegisteringBundleDownloader : SceneEvent<RegisterBundleDownloaderArgs>;

/// <summary>
/// The root of the start-up: starts the steps on its children all at once, tells how far they are, and goes when all are done.
/// </summary>
public class StartLoadingOperation : Component
{
    const int FramesBetweenChecks = 5;

    public LoadingErrorEvent onErrorEvent = new();
    public LoadingStatusEvent onLoadingStatusChangedEvent = new();
    public RegisteringBundleDownloader onRegisterBundleDownloader = new();

    readonly Dictionary<string, bool> sentOps = [];
    int previousCompletedCount;

    /// <summary>The steps, from the root's start on.</summary>
    public List<AppLoadingOperation> Run { get; private set; } = [];

    public virtual List<AppLoadingOperation> GetChildren() =>
        [.. Transform.Children.Select(static child => child.GetComponent<AppLoadingOperation>()).OfType<AppLoadingOperation>()];

    protected override void OnStart()
    {
        DontDestroyOnLoadManager.DontDestroyOnLoad(SceneObject);
        Run = GetChildren();
        Log.Info("Run " + Run.Count);
        foreach (var step in Run)
        {
            if (!sentOps.TryAdd(step.Name, false))
                throw new StartLoadingException($"Two steps are called '{step.Name}'; each needs a name of its own.");
            step.Root = this;
            if (step is IBundleDownloader downloader)
                onRegisterBundleDownloader.Invoke(new(downloader));
        }

        onLoadingStatusChangedEvent.Invoke(new(0, Run.Count, ""));
        if (FindCycle() is { } cycle)
            throw new StartLoadingException("there is a cycle : " + string.Join(" -> ", cycle.Select(static step => step.Name)));
        foreach (var step in Run)
            StartRoutine(step.RunOperation());
        StartRoutine(WatchCompletion());
    }

    List<AppLoadingOperation>? FindCycle()
    {
        var path = new List<AppLoadingOperation>();
        var cleared = new HashSet<AppLoadingOperation>();
        return Run.Exists(LeadsToCycle) ? path : null;

        bool LeadsToCycle(AppLoadingOperation step)
        {
            if (cleared.Contains(step))
                return false;
            var isRepeated = path.Contains(step);
            path.Add(step);
            if (isRepeated || step.dependencies.Exists(LeadsToCycle))
                return true;
            path.RemoveAt(path.Count - 1);
            cleared.Add(step);
            return false;
        }
    }

    IEnumerator WatchCompletion()
    {
        do
        {
            for (var frame = 0; frame < FramesBetweenChecks; frame++)
                yield return null;
            CheckCompletion();
        }
        while (previousCompletedCount < Run.Count);

        Destroy(SceneObject);
    }

    void CheckCompletion()
    {
        var completedCount = Run.Count(static step => step.Completed);
        var name = Run.Find(step => step.Completed && !sentOps[step.Name])?.Name ?? "";
        if (name.Length > 0)
            sentOps[name] = true;
        if (completedCount <= previousCompletedCount)
            return;
        previousCompletedCount += (completedCount - previousCompletedCount) switch
        {
            4 => 2,
            >= 5 and <= 9 => 5,
            _ => 1,
        };
        onLoadingStatusChangedEvent.Invoke(new(previousCompletedCount, Run.Count, name));
    }
}
