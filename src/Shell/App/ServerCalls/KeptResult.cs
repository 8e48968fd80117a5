using Harbinet.Foundation;
using Harbinet.Multiplayer;
using Harbinet.Protocol;

namespace Harbinet.App;

/// <summary>
/// Hands in the result of a game that was decided on this device. What the server can't take stays here, through restarts too, and is sent
/// until it is answered. The next game waits for that: its start tells the server that the former one was given up.
/// </summary>
public abstract class KeptResult<TInput, TOutput> : Component where TInput : BaseDataInput where TOutput : BaseDataOutput
{
    const double SecondsBetweenTries = 10;

    /// <summary>
    /// A server that trips over the result so often always will, and the player mustn't be kept from the next game for good.
    /// </summary>
    const int MostBreakdowns = 5;

    /// <summary>More than any result needs. It is taken when the game begins: by its end the disk may be full.</summary>
    const int RoomInFile = 4096;

    TInput? result;
    Action<TOutput>? answered;
    Task? trying;
    double nextTry = double.PositiveInfinity;
    int breakdowns;
    bool hasLooked;

    /// <summary>A result still waits for its answer, which will tell the player how the game has ended.</summary>
    public bool IsWaiting => result is not null;

    /// <summary>The game's name in the file's.</summary>
    protected abstract string Game { get; }

    /// <summary>Each player of this device has a file of their own.</summary>
    string FilePath => Path.Combine(ChosenServer.DataFolder, $"result-{Game}-{Uri.EscapeDataString(ServiceLocator.Features.UserId ?? "")}");

    public void MakeRoom() => Write("");

    /// <summary>What the next run of the game hands in, unless this one comes to <see cref="MakeRoom"/> or to a result.</summary>
    public void Foresee(TInput input) => Write(RecordJson.Write(input));

    /// <param name="answered">Called once, by whichever try succeeds.</param>
    /// <param name="failed">Called when the first try has failed, though others may follow.</param>
    public void HandIn(TInput latest, Action<TOutput> answered, Action<Exception>? failed, Action? ended = null)
    {
        var isTaken = false;
        result = latest;
        this.answered = Take;
        nextTry = double.PositiveInfinity;
        breakdowns = 0;
        Write(RecordJson.Write(latest));
        ServerEventHandler.GetEvent<TInput, TOutput>()
            .ShowBlackOverlay(false)
            .Then(answer => Close(latest, answer))
            .Catch(error =>
            {
                // A later try may have had its answer before this one ran out of time.
                if (isTaken)
                    return;
                if (CallFailures.MayPass(error))
                    nextTry = Time.RealtimeSinceStartup + SecondsBetweenTries;
                else
                    Close(latest, null);
                failed?.Invoke(error);
            })
            .Always(ended)
            // A call whose time is up leads to the home, where a player who has long gone on doesn't want to be. This one ends by itself.
            .Send(latest, TimeSpan.Zero);

        void Take(TOutput answer)
        {
            isTaken = true;
            answered(answer);
        }
    }

    /// <summary>Ends when no result waits any more. Otherwise it fails.</summary>
    public async Task Settle()
    {
        TakeUpFormer();
        if (result is not null)
            await (trying ??= Try(result));
    }

    /// <summary>The answer has come long after the game.</summary>
    protected abstract void TellLate(TOutput answer);

    /// <summary>It won't be taken any more, though the player may have been told that it would.</summary>
    protected virtual void TellRefusal() { }

    protected override void OnUpdate()
    {
        if (!hasLooked && ServiceLocator.NavigationSystem is NavigationSystem { IsScenePreloaded: true })
            TakeUpFormer();
        if (result is not null && trying is null && Time.RealtimeSinceStartup >= nextTry)
            SocketFailure.Tolerate(Settle(), $"[{Game}] The result waits on").Forget();
    }

    /// <summary>What an earlier run of the game has left.</summary>
    void TakeUpFormer()
    {
        if (!hasLooked && result is null && (result = Read()) is not null)
            nextTry = 0;
        hasLooked = true;
    }

    async Task Try(TInput sent)
    {
        // Whoever asks meanwhile waits for the same try.
        await Frames.Next();
        try
        {
            var call = ServiceLocator.Features.BackendNameOf(sent.EventName);
            var answer = (await Services.Get<ISorvelClient>().RpcAsync(call, sent.Json, RetryConfiguration.None)).Read<TOutput>();
            var isRefused = answer.Error is { IsFatal: true };
            if (!isRefused)
                ServiceLocator.Features.TakeCommonParts(answer);
            if (!Close(sent, isRefused ? null : answer))
                return;
            if (isRefused)
                TellRefusal();
            else
                TellLate(answer);
        }
        catch (RpcException refusal) when (SocketFailure.IsRefusal(refusal)
            || (refusal.StatusCode == CallFailure.Internal && ++breakdowns == MostBreakdowns))
        {
            Log.Warning($"[{Game}] The server won't take the result: {refusal.Message}");
            if (Close(sent, null))
                TellRefusal();
        }
        finally
        {
            (trying, nextTry) = (null, Time.RealtimeSinceStartup + SecondsBetweenTries);
        }
    }

    /// <param name="answer">Nothing for a refusal.</param>
    /// <returns>False where the server had spoken before.</returns>
    bool Close(TInput sent, TOutput? answer)
    {
        if (result != sent)
            return false;
        var tell = answered;
        (result, answered) = (null, null);
        Write("");
        if (answer is not null)
            tell?.Invoke(answer);
        return true;
    }

    TInput? Read()
    {
        try
        {
            return File.Exists(FilePath) && File.ReadAllText(FilePath).Trim() is { Length: > 0 } json
                ? RecordJson.Read<TInput>(json)
                : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or System.Text.Json.JsonException)
        {
            Log.Warning($"[{Game}] The result in {FilePath} can't be read: {error.Message}");
            return null;
        }
    }

    void Write(string json)
    {
        try
        {
            using var file = PrivateFile.Open(FilePath, FileMode.OpenOrCreate);
            file.Write(System.Text.Encoding.UTF8.GetBytes(json.PadRight(RoomInFile)));
            file.SetLength(file.Position);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[{Game}] The result can't be kept in {FilePath}: {error.Message}");
        }
    }
}
