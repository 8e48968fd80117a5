using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Multiplayer;
using Harbinet.Protocol;

namespace Zivazo;

/// <summary>
/// The result of a match that the server hasn't answered. It stays on the device, through restarts too, and is sent until it is answered. The
/// next match waits for that: its start tells the server that the former one was given up.
/// </summary>
public sealed class UnansweredResult : Component
{
    const double SecondsBetweenTries = 10;

    /// <summary>More than any result needs. It is taken when the match begins: by its end the disk may be full.</summary>
    const int RoomInFile = 4096;

    EndMatchEventDataInput<CloudOpsMatchResult>? result;
    Action<EndMatchEventDataOutput>? answered;
    Task? trying;
    double nextTry = double.PositiveInfinity;

    /// <summary>Another player of this device has another.</summary>
    static string FilePath => Path.Combine(ChosenServer.DataFolder, $"result-{ServiceLocator.UserId}");

    public static void MakeRoom() => Write("");

    /// <param name="answered">Called once, by whichever try succeeds.</param>
    public void Keep(EndMatchEventDataInput<CloudOpsMatchResult> latest, Action<EndMatchEventDataOutput> answered)
    {
        (result, this.answered, nextTry) = (latest, answered, double.PositiveInfinity);
        Write(RecordJson.Write(latest));
    }

    /// <summary>The server has spoken about this match.</summary>
    /// <param name="answer">Nothing for a refusal.</param>
    /// <returns>False where it had done so before.</returns>
    public bool Close(string matchId, EndMatchEventDataOutput? answer)
    {
        if (result?.matchId != matchId)
            return false;
        var tell = answered;
        (result, answered) = (null, null);
        File.Delete(FilePath);
        if (answer is not null)
            tell?.Invoke(answer);
        return true;
    }

    /// <summary>From now on it is sent again and again.</summary>
    public void Insist() => nextTry = Time.RealtimeSinceStartup + SecondsBetweenTries;

    /// <summary>Takes up what an earlier run of the game has left.</summary>
    public void TakeUpFormer()
    {
        if (result is null && (result = Read()) is not null)
            nextTry = 0;
    }

    /// <summary>Sends what there is, and ends when the server has answered. Otherwise it fails.</summary>
    public async Task Settle()
    {
        TakeUpFormer();
        if (result is not null)
            await (trying ??= Try(result));
    }

    protected override void OnUpdate()
    {
        if (result is not null && trying is null && Time.RealtimeSinceStartup >= nextTry)
            SocketFailure.Tolerate(Settle(), "[Match] The result waits on").Forget();
    }

    async Task Try(EndMatchEventDataInput<CloudOpsMatchResult> sent)
    {
        // Whoever asks meanwhile waits for the same try.
        await Frames.Next();
        try
        {
            var answer = (await Services.Get<ISorvelClient>().RpcAsync("Match_End", sent.Json, RetryConfiguration.None)).Read<EndMatchEventDataOutput>();
            var isRefused = answer.Error is { IsFatal: true };
            if (!isRefused)
                CommonAnswerParts.HandleDefaultValues(answer);
            if (Close(sent.matchId, isRefused ? null : answer) && !isRefused)
                Tell(answer);
        }
        catch (RpcException refusal) when (SocketFailure.IsRefusal(refusal))
        {
            Log.Warning($"[Match] The server won't take the result of {sent.matchId}: {refusal.Message}");
            Close(sent.matchId, null);
        }
        finally
        {
            (trying, nextTry) = (null, Time.RealtimeSinceStartup + SecondsBetweenTries);
        }
    }

    /// <summary>Whoever still sits at the table sees it there.</summary>
    static void Tell(EndMatchEventDataOutput answer)
    {
        if (answer.outcomeRewards is { } prize && SceneManager.Find(MatchSceneController.SceneName) is null)
            ServiceLocator.NavigationSystem.EnqueueNavigation(MissedMatchContext.SceneName, new MissedMatchContext(prize, "match_late_text"));
    }

    static EndMatchEventDataInput<CloudOpsMatchResult>? Read()
    {
        try
        {
            return File.Exists(FilePath) && File.ReadAllText(FilePath).Trim() is { Length: > 0 } json
                ? RecordJson.Read<EndMatchEventDataInput<CloudOpsMatchResult>>(json)
                : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or System.Text.Json.JsonException)
        {
            Log.Warning($"[Match] The result in {FilePath} can't be read: {error.Message}");
            return null;
        }
    }

    static void Write(string json)
    {
        try
        {
            using var file = PrivateFile.Open(FilePath, FileMode.OpenOrCreate);
            file.Write(System.Text.Encoding.UTF8.GetBytes(json.PadRight(RoomInFile)));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[Match] The result can't be kept in {FilePath}: {error.Message}");
        }
    }
}
