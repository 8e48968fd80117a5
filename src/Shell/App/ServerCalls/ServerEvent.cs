using Harbinet.Home;
using Harbinet.Multiplayer.Transport;

namespace Zivazo;

/// <summary>The road of every typed call: overlay, send, race against the time, errors, common parts, callbacks.</summary>
public abstract class ServerEvent<TInput, TOutput>(Component? sceneInvoker, CancellationTokenSource? cancellation) : IServerEvent<TInput, TOutput>
    where TInput : BaseDataInput where TOutput : BaseDataOutput
{
    public const int DefaultTimeOutSeconds = 30;
    public const string DefaultOnTimeOutScene = "HomePanel";
    public const string DefaultToastOnTimeOutKey = "RequestError";
    public const string DefaultToastOnErrorKey = "RequestError";

    protected readonly CancellationTokenSource CancellationTokenSource = cancellation ?? new();
    protected readonly Component? SceneInvoker = sceneInvoker.OrNull();

    Action<TOutput>? _thanCallback;
    Action<Exception>? _errorCallback;
    Action? _finallyCallback;
    bool _showBlackOverlay = true;

    public abstract ServerType ServerType { get; }

    public EventState EventState { get; private set; }

    protected bool IsSceneInvokerPassed => SceneInvoker is not null;

    public void Send(TInput input, TimeSpan? timeout = null) => SendInternalWrapper(input, timeout).Forget();

    public void Cancel() => CancellationTokenSource.Cancel();

    public IServerEvent<TInput, TOutput> Then(Action<TOutput>? callback)
    {
        _thanCallback += callback;
        return this;
    }

    public IServerEvent<TInput, TOutput> Catch(Action<Exception>? callback)
    {
        _errorCallback += callback;
        return this;
    }

    public IServerEvent<TInput, TOutput> Finally(Action? callback)
    {
        _finallyCallback += callback;
        return this;
    }

    public IServerEvent<TInput, TOutput> ShowBlackOverlay(bool show = true)
    {
        _showBlackOverlay = show;
        return this;
    }

    /// <summary>No answer when it has seen the cancellation.</summary>
    public abstract Task<TOutput?> SendInternal(string json, string eventName, CancellationToken token);

    async Task SendInternalWrapper(TInput input, TimeSpan? timeout)
    {
        var overlay = ShowOverlay();
        EventState = EventState.Loading;
        var token = CancellationTokenSource.Token;
        try
        {
            ArgumentNullException.ThrowIfNull(input);
            ServiceLocator.Features.OnCallStep(input.EventName, CallStep.Prepared);
            var answer = await HandleTimeout(SendInternal(input.Json, input.EventName, token), input.EventName, timeout);
            if (token.IsCancellationRequested)
                return;
            HandleErrors(answer, input.EventName);
            ServiceLocator.Features.TakeCommonParts(answer);
            _thanCallback?.Invoke(answer);
        }
        catch (TimeoutException error)
        {
            HandleTimeout(error);
        }
        catch (Exception error)
        {
            if (!token.IsCancellationRequested)
                HandleException(error);
        }
        finally
        {
            if (overlay.IsPresent())
                BlackOverlayLoadingComponent.Hide();
            EventState = EventState.Ended;
            if (!token.IsCancellationRequested)
                _finallyCallback?.Invoke();
        }
    }

    BlackOverlayLoadingComponent? ShowOverlay()
    {
        if (!_showBlackOverlay || !BlackOverlayLoadingComponent.Instance.IsPresent())
            return null;
        Log.Info($"Showing Black Overlay {typeof(TInput).Name}");
        return BlackOverlayLoadingComponent.Show();
    }

    /// <summary>A call whose time is over is not aborted: the server may still carry it out, and its answer is dropped.</summary>
    async Task<TOutput?> HandleTimeout(Task<TOutput?> sending, string eventName, TimeSpan? timeout)
    {
        var limit = Math.Truncate(timeout?.TotalMilliseconds ?? DefaultTimeOutSeconds * 1000);
        if (limit is <= 0 or > int.MaxValue)
            return await sending;

        using var race = new CancellationTokenSource();
        var first = await Task.WhenAny(sending, Frames.RealDelay(limit / 1000, race.Token));
        race.Cancel();
        // Whoever has cancelled, or has gone, wants to hear of nothing.
        var isAbandoned = CancellationTokenSource.IsCancellationRequested || (IsSceneInvokerPassed && !SceneInvoker.IsPresent());
        if (isAbandoned || first != sending)
            Cancel();
        if (isAbandoned)
            return null;
        return first == sending ? await sending : throw new TimeoutException($"Event: {eventName} timeout");
    }

    static void HandleErrors([System.Diagnostics.CodeAnalysis.NotNull] TOutput? answer, string eventName)
    {
        if (answer is null)
            throw new ArgumentNullException(null, $"Event: {eventName} null result");
        if (answer.Error is not { id.Length: > 0 } error)
            return;

        if (error.HasToast && error.ToastLocalizationParams.Length > 0)
            ToastManager.Show(error.ToastLocalizationKey.GetLocalization([.. error.ToastLocalizationParams]), ToastType.Error);
        else if (error.HasToast)
            ToastManager.ShowLocalized(error.ToastLocalizationKey, ToastType.Error);
        var failure = new ServerErrorException(error);
        if (error.SendToCloud)
            ExceptionHandler.HandleException(failure);
        if (error.IsFatal)
            throw failure;
    }

    void HandleException(Exception error)
    {
        ExceptionHandler.HandleException(error);
        // Whoever has waited behind the overlay hears of it, even if the feature doesn't care.
        if (_errorCallback is null && _showBlackOverlay)
            CallFailures.Tell(error, DefaultToastOnErrorKey);
        _errorCallback?.Invoke(error);
    }

    void HandleTimeout(TimeoutException error)
    {
        ExceptionHandler.HandleException(error);
        var isInMatch = Services.GetIfExists<ISorvelMultiplayerService>()?.CurrentMatch is not null || ServiceLocator.Features.IsAtTable;
        if (!isInMatch && MenuController.Instance.IsPresent())
        {
            ServiceLocator.NavigationSystem.EnqueueNavigation(DefaultOnTimeOutScene, null);
            ToastManager.ShowLocalized(DefaultToastOnTimeOutKey, ToastType.Error);
        }

        _errorCallback?.Invoke(error);
    }
}
