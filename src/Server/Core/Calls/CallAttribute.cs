namespace Harbinet.Server;

/// <summary>
/// Makes a feature's method the handler of a call, or of a message without an answer. It takes a <see cref="Caller"/>
/// (without one it needs no login), a request record, both or neither, and returns the answer's record or nothing.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class CallAttribute(string name) : Attribute
{
    public string Name => name;

    public bool DevelopersOnly { get; init; }
}

/// <summary>A rule says no. The turn is undone, and the answer carries a fatal "error" with this id.</summary>
public sealed class Refusal(string id, string? message = null) : Exception(message ?? id)
{
    public string Id => id;

    /// <summary>The key of a text that the game shows in a toast.</summary>
    public string? Toast { get; init; }

    public static Refusal InsufficientFunds(string what) => new("insufficientFunds", $"Not enough of {what}.");

    internal object ToAnswer() => new
    {
        error = new ServerError(id, Message)
        {
            sendToFirebase = false,
            showToast = Toast is not null,
            toastLocalizationErrorKey = Toast ?? ""
        },
    };
}

/// <summary>The turn is undone, and the call fails with this text instead of being answered.</summary>
public sealed class CallFailed(string message, int status = CallFailure.BadRequest) : Exception(message)
{
    public CallFailure Failure => new(status, Message);
}

/// <summary>A handler's answer that needs a search first. The search reads on a connection of its own, off the loop.</summary>
public sealed class Search
{
    Search(Func<Database, Func<Caller, object>> run) => Run = run;

    internal Func<Database, Func<Caller, object>> Run { get; }

    /// <param name="find">Touches nothing but the database that it is given.</param>
    /// <param name="answer">A later turn of the same caller.</param>
    public static Search For<T>(Func<Database, T> find, Func<Caller, T, object> answer) => new(database =>
    {
        var found = find(database);
        return player => answer(player, found);
    });
}
