namespace Harbinet.Server;

// A file takes three steps: a turn that lets it in, the way to the disk beside the loop, and a turn in which it is used.
public sealed partial class ServerCore
{
    const string FileTurn = "A file's turn";

    readonly FilePace filePace = new();

    /// <summary>Whoever begins files and never ends them would drive all else out of the log.</summary>
    readonly Pace fileNotes = new(20, TimeSpan.FromSeconds(5));

    /// <summary>Whether the request brings a file, and so goes to <see cref="TakeFile"/>.</summary>
    public bool TakesFile(WebCall head) => server.Routes.TakesFile(head.Method, head.Path);

    /// <param name="head">The request without its body.</param>
    /// <param name="length">Of the body; null when the sender hasn't told it.</param>
    public async Task<WebReply> TakeFile(WebCall head, string address, Stream body, long? length, CancellationToken cancel)
    {
        FilePermit? permit = null;
        try
        {
            if (length is not { } expected)
                throw new CallFailed("The request must say how long it is.");
            permit = await Ask(head, address, () => server.Routes.Admit(head, address, expected));
            var file = await FileReceiver.Receive(
                body, head.Headers.GetValueOrDefault("Content-Type", ""), permit, PathOf(permit), filePace, cancel);
            return await Ask(head, address, () => Use(permit, file));
        }
        catch (Exception error)
        {
            Post(address, FileTurn, () =>
            {
                if (error is not (CallFailed or Refusal or OperationCanceledException) && fileNotes.Take(Now))
                    parts.Log.Warning($"A file didn't arrive: {error.Message}");
                LetGo(permit);
            });
            var failure = FailureOf(error);
            return WebReply.Json(failure, failure.status);
        }
    }

    /// <summary>The same for a request that has come whole already, on the loop's own thread.</summary>
    void TakeWholeFile(WebCall request, string address, Action<WebReply> reply) => PostVisit(request, address, FileTurn, () =>
    {
        var body = new MemoryStream(request.Body ?? []);
        FilePermit? permit = null;
        ArrivedFile file = null!;
        WebReply answer = null!;
        var error = TakeTurn(FileTurn, () => permit = server.Routes.Admit(request, address, body.Length));
        try
        {
            if (permit is not null)
                file = FileReceiver.Receive(
                    body, request.Headers.GetValueOrDefault("Content-Type", ""), permit, PathOf(permit), null, default)
                    .GetAwaiter().GetResult();
        }
        catch (CallFailed refused)
        {
            error = refused;
        }

        error ??= TakeTurn(FileTurn, () => answer = Use(permit!, file), answer: () => reply(answer));
        if (error is null)
            return;
        LetGo(permit);
        leaving.Add(() => reply(WebReply.Json(FailureOf(error), FailureOf(error).status)));
    }, failure => reply(WebReply.Json(failure, failure.status)));

    string PathOf(FilePermit permit) => Path.Combine(parts.FilesFolder, permit.Id);

    WebReply Use(FilePermit permit, ArrivedFile file)
    {
        server.Feature<FileStore>().Complete(file.Id, file.Length);
        return permit.Take(file);
    }

    void LetGo(FilePermit? permit)
    {
        if (permit is not null)
            TakeTurn("Letting go of a file", () => server.Feature<FileStore>().Drop(permit.Id));
    }

    /// <summary>A turn whose outcome somebody beside the loop waits for.</summary>
    Task<T> Ask<T>(WebCall head, string address, Func<T> turn)
    {
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        PostVisit(head, address, FileTurn, () =>
        {
            T result = default!;
            if (TakeTurn(FileTurn, () => result = turn(), answer: () => done.TrySetResult(result)) is { } error)
                leaving.Add(() => done.TrySetException(error));
        }, failure => done.TrySetException(new CallFailed(failure.message, failure.status)));
        return done.Task;
    }
}
