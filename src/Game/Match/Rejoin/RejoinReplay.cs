using Harbinet.Multiplayer;
using Harbinet.Multiplayer.Transport;
using Harbinet.Protocol.Matches;
using Harbinet.Zivazo.Core.Rules;

namespace Zivazo;

/// <summary>Takes every move of a running match from its session and plays them through the rules, unseen.</summary>
/// <param name="patience">How long the moves may take to come by themselves, before they are asked for.</param>
sealed class RejoinReplay(IGameSession session, MatchConfig config, TimeSpan patience, EngineObject owner)
{
    /// <summary>After so many seconds without a move, the rest are live ones.</summary>
    const double Silence = 1;

    /// <summary>A match in which nobody has moved yet answers the request with nothing.</summary>
    const double AnswerTime = 5;

    readonly MatchCourse course = new(config.gameMode, config.seed, config.targetScore);
    int moves;

    /// <param name="counted">Hears how many moves have come.</param>
    public async Task<MatchCourse> Run(Action<int> counted)
    {
        if (!await Collect(patience.TotalSeconds, counted))
        {
            await Services.Get<ISorvelMultiplayerService>()
                .SendMatchStateAsync(OpCodes.RestoreMoves, new SorvelData().SetInt(1, 1).SetInt(2, 0));
            await Collect(AnswerTime, counted);
        }

        while (moves > 0 && await Collect(Silence, counted)) { }
        return course;
    }

    /// <summary>Waits for the next moves, at most so many real seconds.</summary>
    async Task<bool> Collect(double seconds, Action<int> counted)
    {
        var (before, until) = (moves, Time.RealtimeSinceStartup + seconds);
        while (moves == before && Time.RealtimeSinceStartup < until)
        {
            await Frames.Next(owner);
            while (session.GameActionHandler.TryReceive(out var move))
            {
                course.Apply(move.ToGameAction()
                    ?? throw new InvalidDataException($"Move {moves + 1} of match {config.matchId} can't be read."));
                counted(++moves);
            }
        }

        return moves > before;
    }
}
