namespace Harbinet.Server;

/// <summary>Lets messages leave in their order, and none before all that was committed ahead of it is on the disk.</summary>
public class Outbox(Database database, ServerLog log)
{
    /// <param name="followCommit">Whether anything has been committed since the last messages were handed in.</param>
    public virtual void Send(List<Action> messages, bool followCommit)
    {
        if (followCommit)
            database.Flush();
        foreach (var send in messages)
            log.Guard("Sending", send);
    }
}
