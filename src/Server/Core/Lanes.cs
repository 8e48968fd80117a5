namespace Harbinet.Server;

/// <param name="Sender">The account, the socket, the line, or whatever else tells senders apart.</param>
/// <param name="Kind">What is asked for: <see cref="TurnCosts"/> knows what that usually takes.</param>
sealed record Input(object Sender, string Kind, Action Take, Action<CallFailure> Fail);

/// <summary>
/// The inputs that wait for the loop, or for work beside it. Their senders share its time, not its turns: each has a mark that moves on by
/// what its turns take, and the next turn is for whoever would be served up to the lowest mark by it. So a cheap one waits for one dear one
/// at most, however many there are, and a dear one until each of the others has had as much.
/// </summary>
sealed class Lanes(TurnCosts costs)
{
    /// <summary>
    /// Somebody who comes after a rest begins so much below all who wait: enough to pass those who ask for the same without a pause.
    /// </summary>
    static readonly long Head = TimeSpan.FromMilliseconds(5).Ticks;

    /// <summary>What any turn counts for, so that senders of equal ones take turns even where the clock stands still.</summary>
    static readonly long Least = TimeSpan.FromMilliseconds(0.1).Ticks;

    const int FewSenders = 1000;

    readonly Dictionary<object, Lane> lanes = [];
    readonly PriorityQueue<Lane, (long Due, long Place)> order = new();
    readonly SortedSet<Lane> byMark =
        new(Comparer<Lane>.Create(static (one, other) => (one.Mark, one.Place).CompareTo((other.Mark, other.Place))));
    long lowest, places;
    int mostRemembered = FewSenders;

    /// <summary>The senders whose turn may come next.</summary>
    public int Count => order.Count;

    public bool IsEmpty => order.Count == 0;

    /// <summary>What the next turn usually takes.</summary>
    public TimeSpan Next => costs.Of(order.Peek().Waiting.Peek().Kind);

    /// <summary>How many of the sender's inputs wait or have their turn.</summary>
    public int CountOf(object sender) => lanes.TryGetValue(sender, out var lane) ? lane.Waiting.Count + (lane.IsServed ? 1 : 0) : 0;

    public void Add(object sender, Input input)
    {
        if (!lanes.TryGetValue(sender, out var lane))
            lanes[sender] = lane = new();
        lane.Waiting.Enqueue(input);
        if (lane.Waiting.Count > 1 || lane.IsServed)
            return;
        lane.Mark = Math.Max(lane.Mark, lowest - Head);
        LineUp(lane);
    }

    /// <summary>The next turn. Its sender's others wait until it is charged.</summary>
    public Turn Take()
    {
        var lane = order.Dequeue();
        byMark.Remove(lane);
        lane.IsServed = true;
        return new(lane.Waiting.Dequeue(), lane);
    }

    public void Charge(Turn turn, TimeSpan taken)
    {
        var lane = turn.Lane;
        lane.IsServed = false;
        lane.Mark += Math.Max(taken.Ticks, Least);
        if (lane.Waiting.Count > 0)
            LineUp(lane);
        else if (IsEmpty || lanes.Count > mostRemembered)
            Forget();
    }

    /// <summary>Gives up the inputs of whoever has had the most, or else came last.</summary>
    public Input[] DropLast()
    {
        var lane = byMark.Max!;
        byMark.Remove(lane);
        order.Remove(lane, out _, out _);
        Input[] dropped = [.. lane.Waiting];
        lane.Waiting.Clear();
        return dropped;
    }

    void LineUp(Lane lane)
    {
        lane.Place = places++;
        byMark.Add(lane);
        order.Enqueue(lane, (lane.Mark + costs.Of(lane.Waiting.Peek().Kind).Ticks, lane.Place));
        lowest = Math.Max(lowest, byMark.Min!.Mark);
    }

    /// <summary>
    /// Whoever has a mark that says nothing any more begins anew. When nobody waits, that is everybody: they have had all that they asked
    /// for, and nobody is ahead of anybody.
    /// </summary>
    void Forget()
    {
        foreach (var (sender, lane) in lanes)
            if (lane is { Waiting.Count: 0, IsServed: false } && (IsEmpty || lane.Mark <= lowest - Head))
                lanes.Remove(sender);
        if (lanes.Count == 0)
            lowest = 0;
        mostRemembered = Math.Max(FewSenders, lanes.Count * 2);
    }

    public readonly record struct Turn(Input Input, Lane Lane);

    public sealed class Lane
    {
        public Queue<Input> Waiting { get; } = new();
        public bool IsServed { get; set; }
        public long Mark { get; set; }
        public long Place { get; set; }
    }
}
