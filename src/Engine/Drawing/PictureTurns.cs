namespace Harbinet.Engine;

/// <summary>Lets a few pictures come at a time: hundreds that have come and wait to be read would fill the memory.</summary>
sealed class PictureTurns(int most)
{
    /// <summary>The player is looking at what was asked for last. Those of one list come in its order.</summary>
    readonly PriorityQueue<WebRequest, (int, int)> waiting = new();
    readonly HashSet<WebRequest> taken = [];

    public Task Take(WebRequest request)
    {
        waiting.Enqueue(request, (-Time.FrameCount, waiting.Count));
        return Frames.Until(() => taken.Count < most && waiting.Peek() == request && taken.Add(waiting.Dequeue()));
    }

    /// <param name="last">What still needs the picture as it has come.</param>
    public async Task GiveBack(WebRequest request, Task last)
    {
        await Frames.Until(() => last.IsCompleted);
        taken.Remove(request);
    }

    /// <summary>For <see cref="World.Abandoned"/>: whoever waits for them is forgotten, too.</summary>
    public void Forget()
    {
        foreach (var request in taken)
            request.Abort();
        taken.Clear();
        waiting.Clear();
    }
}
