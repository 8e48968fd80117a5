using Harbinet.Home;
using Harbinet.Multiplayer.Transport;

namespace Zivazo;

/// <summary>
/// The road of every typed call, whether it is awaited or has callbacks: overlay, send, race against the time, errors, common parts.
/// </summary>
public abstract class ServerEvent<TInput, TOutput>(Component? sceneInvoker, CancellationTokenSource? cancellation)
    : IServerEvent<TInput, TOutput>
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

    public void Send(TInput input, TimeSpan? timeout = null)
    {
        // Whoever has waited behind the overlay hears of a failure, even if the feature doesn't care.
        if (_errorCallback is null && _showBlackOverlay)
            _errorCallback = TellFailure;
        SendInternalWrapper(input, timeout).Forget();
    }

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

    /// <summary>Ends with the answer, with what went wrong, which is reported by then, or as cancelled.</summary>
    internal async Task<TOutput> SendInternalWrapper(TInput input, TimeSpan? timeout)
    {
        var overlay = ShowOverlay();
        EventState = EventState.Loading;
        var token = CancellationTokenSource.Token;
        try
        {
            ArgumentNullException.ThrowIfNull(input);
            ServiceLocator.Features.OnCallStep(input.EventName, CallStep.Prepared);
            var answer = await HandleTimeout(SendInternal(input.Json, input.EventName, token), input.EventName, timeout);
            HandleErrors(answer, input.EventName);
            ServiceLocator.Features.TakeCommonParts(answer);
            _thanCallback?.Invoke(answer);
            return answer;
        }
        catch (Exception error) when (error is TimeoutException || !token.IsCancellationRequested)
        {
            ExceptionHandler.HandleException(error);
            if (error is TimeoutException)
                LeaveScreen();
            _errorCallback?.Invoke(error);
            throw;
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

    /// <summary>
    /// A call whose time is over, or that was cancelled, is not aborted: the server may still carry it out, and its answer is dropped.
    /// </summary>
    async Task<TOutput?> HandleTimeout(Task<TOutput?> sending, string eventName, TimeSpan? timeout)
    {
        var token = CancellationTokenSource.Token;
        var limit = Math.Truncate(timeout?.TotalMilliseconds ?? DefaultTimeOutSeconds * 1000);
        using (var race = CancellationTokenSource.CreateLinkedTokenSource(token))
        {
            // Behind the notice of a lost line the time begins anew: the answer may come with the line, and
            // without that the game starts anew.
            do
                await Task.WhenAny(
                    sending, Frames.RealDelay(limit is <= 0 or > int.MaxValue ? double.PositiveInfinity : limit / 1000, race.Token));
            while (ConnectionLostComponent.IsShown && !sending.IsCompleted && !token.IsCancellationRequested);
            race.Cancel();
        }

        // Whoever has gone wants to hear of nothing.
        if (IsSceneInvokerPassed && !SceneInvoker.IsPresent())
            Cancel();
        token.ThrowIfCancellationRequested();
        if (sending.IsCompleted)
            return await sending;
        Cancel();
        throw new TimeoutException($"Event: {eventName} timeout");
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
        if (error.SendToCloud)
            ExceptionHandler.HandleException(new ServerErrorException(error));
        if (error.IsFatal)
            throw new ServerErrorException(error);
    }

    static void TellFailure(Exception error)
    {
        if (error is not TimeoutException)
            CallFailures.Tell(error, DefaultToastOnErrorKey);
    }

    /// <summary>After a time-out, the home is a screen that needs no answer. A match is never left for it.</summary>
    static void LeaveScreen()
    {
        var isInMatch = Services.GetIfExists<ISorvelMultiplayerService>()?.CurrentMatch is not null || ServiceLocator.Features.IsAtTable;
        if (isInMatch || !MenuController.Instance.IsPresent())
            return;
        ServiceLocator.NavigationSystem.EnqueueNavigation(DefaultOnTimeOutScene, null);
        ToastManager.ShowLocalized(DefaultToastOnTimeOutKey, ToastType.Error);
    }
}
