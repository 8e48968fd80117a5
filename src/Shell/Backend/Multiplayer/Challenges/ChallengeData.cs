using System.Collections.ObjectModel;
using Harbinet.Foundation;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

/// <summary>An invitation to one private match, as it stands: who was asked, and what each has answered.</summary>
public class ChallengeData
{
    IReadOnlyList<Participant>? accepted;
    IReadOnlyList<Participant>? declined;
    IReadOnlyList<Participant>? pending;

    public ChallengeData(
        string id,
        ChallengeState state,
        MatchArgs matchArgs,
        IReadOnlyList<ChallengeSeat> matchOrder,
        DateTime expiration,
        IReadOnlyDictionary<string, object?>? customData)
    {
        Id = id ?? throw new ArgumentNullException(nameof(id));
        MatchArgs = matchArgs ?? throw new ArgumentNullException(nameof(matchArgs));
        MatchOrder = matchOrder ?? throw new ArgumentNullException(nameof(matchOrder));
        State = state;
        Expiration = expiration;
        CustomData = customData ?? new Dictionary<string, object?>();
    }

    public event EventHandler<ValueChangedEventArgs<ChallengeState>>? StateChanged;
    public event EventHandler<ValueChangedEventArgs<IReadOnlyList<ChallengeSeat>>>? MatchOrderChanged;

    /// <summary>The id of the challenge's party.</summary>
    public string Id { get; }

    public ChallengeState State { get; private set; }
    public MatchArgs MatchArgs { get; }
    public IReadOnlyList<ChallengeSeat> MatchOrder { get; private set; }
    public DateTime Expiration { get; }

    /// <summary>Whatever the challenger's client has sent along.</summary>
    public IReadOnlyDictionary<string, object?> CustomData { get; }

    public IReadOnlyList<Participant> Accepted => accepted ??= Those(ChallengeParticipantState.Accepted);
    public IReadOnlyList<Participant> Declined => declined ??= Those(ChallengeParticipantState.Declined);
    public IReadOnlyList<Participant> Pending => pending ??= Those(ChallengeParticipantState.Pending);

    public override string ToString() =>
        $"[Challenge {Id}, State={State}, MatchArgs={MatchArgs}, MatchOrder={string.Join(", ", MatchOrder)}, Expiration={Expiration}, " +
        $"CustomData=[{string.Join(", ", CustomData.Select(entry => $"{entry.Key} => {entry.Value}"))}]]";

    protected void Update(ChallengeState? state, IEnumerable<ChallengeSeat>? matchOrder)
    {
        if (state is { } next && next != State)
        {
            var before = State;
            State = next;
            OnStateChanged(before, next);
        }

        if (matchOrder is null)
            return;
        var seatsBefore = MatchOrder;
        MatchOrder = [.. matchOrder];
        accepted = declined = pending = null;
        OnMatchOrderChanged(seatsBefore, MatchOrder);
    }

    protected virtual void OnStateChanged(ChallengeState before, ChallengeState now) => StateChanged?.Invoke(this, new(before, now));

    protected virtual void OnMatchOrderChanged(IReadOnlyList<ChallengeSeat> before, IReadOnlyList<ChallengeSeat> now) =>
        MatchOrderChanged?.Invoke(this, new(before, now));

    ReadOnlyCollection<Participant> Those(ChallengeParticipantState state) =>
        MatchOrder.Where(seat => seat.State == state).Select(seat => seat.ParticipantData!).ToList().AsReadOnly();
}
