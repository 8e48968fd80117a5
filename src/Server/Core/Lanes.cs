namespace Harbinet.Server;

/// <param name="Sender">The account, the socket, or whatever else tells senders apart.</param>
sealed record Input(object Sender, Action Take, Action<CallFailure> Fail);

/// <summary>The inputs that wait for the loop. Senders take turns, so nobody waits for all that another has sent.</summary>
sealed class Lanes
{
    readonly Dictionary<object, Queue<Input>> waiting = [];
    readonly Queue<object> order = [];

    public bool IsEmpty => order.Count == 0;

    public void Add(object sender, Input input)
    {
        if (waiting.TryGetValue(sender, out var lane))
        {
            lane.Enqueue(input);
            return;
        }

        waiting[sender] = new([input]);
        order.Enqueue(sender);
    }

    public Input Take()
    {
        var sender = order.Dequeue();
        var lane = waiting[sender];
        var input = lane.Dequeue();
        if (lane.Count > 0)
            order.Enqueue(sender);
        else
            waiting.Remove(sender);
        return input;
    }
}
