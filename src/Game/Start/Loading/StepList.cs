namespace Harbinet.App;

/// <summary>Puts the steps of the start-up below their root. Each has a time-out, after which the player is offered another try.</summary>
sealed class StepList(Transform root, SceneObject connectionLost)
{
    const int TimeOutSeconds = 15;

    /// <summary>A slow pack is no lost connection: its downloader gives up first, and takes the copy that ships with the game.</summary>
    const int PackTimeOutSeconds = (int)AssetBundleManagerV2.DefaultWebRequestTimeoutSeconds + 5;

    readonly List<AppLoadingOperation> all = [];

    public T Add<T>(params AppLoadingOperation[] after) where T : AppLoadingOperation, new() => Add<T>(static _ => { }, after);

    public T Add<T>(Action<T> setUp, params AppLoadingOperation[] after) where T : AppLoadingOperation, new() =>
        new SceneObject(typeof(T).Name, root).AddComponent<T>(step =>
        {
            Join(step, after, TimeOutSeconds);
            setUp(step);
        });

    /// <summary>The downloaders that the features have put into the locator.</summary>
    public void AddDownloaders(params AppLoadingOperation[] after)
    {
        foreach (var downloader in ServiceLocator.AssetBundleManager.BundleDownloaders)
            Join(downloader, after, PackTimeOutSeconds);
    }

    public T AddLast<T>() where T : AppLoadingOperation, new() => Add<T>([.. all]);

    void Join(AppLoadingOperation step, AppLoadingOperation[] after, int seconds)
    {
        step.dependencies.AddRange(after);
        (step.useTimeoutSystem, step.timeOutSeconds, step.connectionLostGobj) = (true, seconds, connectionLost);
        all.Add(step);
    }
}

/// <summary>The root that also runs the downloaders of the content packs, which outlive it.</summary>
public sealed class StartLoadingOperationV2 : StartLoadingOperation
{
    List<AppLoadingOperation>? _operations;

    public override List<AppLoadingOperation> GetChildren() =>
        _operations ??= [.. base.GetChildren(), .. ServiceLocator.AssetBundleManager.BundleDownloaders];
}
