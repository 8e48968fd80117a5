using Harbinet.Server.Accounts;

namespace Harbinet.Server;

// What a transport hands in. All of it may be called from any thread.
public sealed partial class ServerCore
{
    const int MostSocketsPerAccount = 8;
    const string Visit = "A web request";

    static readonly CallFailure Broken = new(CallFailure.Internal, "The server could not carry this out.");
    internal static readonly CallFailure Exhausted = new(CallFailure.TooMany, "This account has asked for too much. Try again in a while.");

    public void Open(IPeer peer, string? token) => Post(peer, "An arrival", () => Admit(peer, token), _ => peer.Close(unauthorized: false));

    public void Close(IPeer peer) => Post(peer, "A departure", () => Dismiss(peer));

    /// <param name="taken">Called when the message has had its turn.</param>
    public void Receive(IPeer peer, Envelope message, Action? taken = null)
    {
        var reply = message.Kind == EnvelopeKind.Call ? peer.Deliver : (Action<Envelope>)(static _ => { });
        var kind = KindOf(message.Name);
        Post(peer, kind, () =>
        {
            taken?.Invoke();
            if (message.Kind is EnvelopeKind.Call or EnvelopeKind.Tell && server.Connections.Find(peer) is { } source)
            {
                source.Hear(kind, Now);
                Answer(message, source.AccountId, source, reply);
            }
        }, failure => reply(message.Failure(failure)));
    }

    /// <param name="address">The sender's; empty for this machine.</param>
    public void Serve(WebCall request, string address, Action<WebReply> reply)
    {
        if (TakesFile(request))
        {
            TakeWholeFile(request, address, reply);
            return;
        }

        var open = new OpenRequest(this, address, reply);
        if (request.Method == "POST" && request.Path.StartsWith(WebPath.Call, StringComparison.Ordinal))
        {
            var call = Envelope.Call(request.Headers.GetValueOrDefault(WebPath.CallIdHeader, ""),
                Uri.UnescapeDataString(request.Path[WebPath.Call.Length..]), request.Text);
            PostVisit(
                request, address, KindOf(call.Name), () => AnswerOverHttp(call, request.BearerToken, open.Reply, open.Fail), open.Fail);
        }
        else
        {
            PostVisit(request, address, Visit, () => open.Take(() => server.Routes.Serve(request, address)), open.Fail);
        }
    }

    /// <summary>Carries out a command while others play.</summary>
    /// <param name="reply">Gets what is to be printed, or the one sentence that says why nothing was done.</param>
    public void Command(CommandRequest request, Action<string, bool> reply) => Post(request, "A command", () =>
    {
        var text = "";
        if (TakeTurn(null, () => text = server.Commands.Run(request), answer: () => reply(text, true)) is { } error)
            leaving.Add(() => reply(Explain(error, request), false));
    }, failure => reply(failure.message, false));

    /// <summary>The same where nobody pumps, for a server that isn't running.</summary>
    public (string Text, bool IsDone) Command(CommandRequest request)
    {
        try
        {
            return (Run(open => open.Commands.Run(request)), true);
        }
        catch (Exception error) when (!Database.IsStorageFailure(error))
        {
            return (Explain(error, request), false);
        }
    }

    string Explain(Exception error, CommandRequest request)
    {
        if (error is CallFailed or Refusal or ServerStartException)
            return error.Message.ForTerminal();
        parts.Log.Error($"The command {request.words[0]} broke", error);
        return "The server could not carry this out; its log says why.";
    }

    string KindOf(string call) => server.Calls.Knows(call) ? call : "An unknown call";

    /// <summary>
    /// A request with a login waits with all else that its account asks for. One with a made-up token waits with all else from its address.
    /// </summary>
    /// <param name="address">Of the line that the request came over.</param>
    void PostVisit(WebCall request, string address, string kind, Action take, Action<CallFailure> fail)
    {
        if (request.BearerToken is not { } token)
        {
            Post(address, kind, take, fail);
            return;
        }

        var isKnown = false;
        Post(address, "A login", () =>
        {
            var account = server.Feature<Sessions>().AccountOf(token, Now);
            isKnown = true;
            Post(account ?? address, kind, take, fail);
        }, failure =>
        {
            if (!isKnown)
                fail(failure);
        });
    }

    static CallFailure FailureOf(Exception error) => error switch
    {
        CallFailed failed => failed.Failure,
        Refusal refusal => new(CallFailure.Forbidden, refusal.Message),
        _ => Broken,
    };

    void Admit(IPeer peer, string? token)
    {
        if (server.Feature<Sessions>().AccountOf(token, Now) is not { } account)
        {
            leaving.Add(() => peer.Close(unauthorized: true));
            return;
        }

        if (!allowances.TakeSocket(account))
        {
            leaving.Add(() => peer.Close(unauthorized: false));
            return;
        }

        payer = account;
        if (server.Connections.Of(account) is { Count: >= MostSocketsPerAccount } open)
            Dismiss(open[0].Peer);
        var connection = new Connection(server.NewId(), account, peer);
        server.Connections.Add(connection);
        leaving.Add(peer.Accept);
        if (TakeTurn("An arrival", () => Welcome(connection)) is not null)
            Dismiss(peer);
    }

    void Welcome(Connection connection)
    {
        (server.Turn.Source, server.Turn.Newcomer) = (connection, connection.Peer);
        var player = server.Player(connection.AccountId);
        server.Raise(new Arriving(player, connection));
        server.Raise(new Arrived(player, connection));
        server.Turn.Before.InsertRange(0,
        [
            (connection, server.Feature<RemoteConfiguration>().Manifest),
            (connection, GameServer.PushOf(PushCode.WholeInventory, player.Wallet.Whole())),
            (connection, GameServer.PushOf(PushCode.WholeUserData, player.Data.Whole())),
        ]);
    }

    void Dismiss(IPeer peer)
    {
        leaving.Add(() => peer.Close(unauthorized: false));
        dismissed.Add(peer);
        if (server.Connections.Find(peer) is not { } connection)
            return;
        server.Connections.Remove(connection);
        TakeTurn("A departure", () => server.Raise(new Departed(server.Player(connection.AccountId), connection)));
    }

    void AnswerOverHttp(Envelope call, string? token, Action<WebReply> reply, Action<CallFailure> fail)
    {
        var account = server.Feature<Sessions>().AccountOf(token, Now);
        if (token is not null && account is null)
            leaving.Add(() => fail(new(CallFailure.Unauthorized, "The login is unknown or has expired.")));
        else if (!Envelope.IsWord(call.Id) || !Envelope.IsWord(call.Name))
            leaving.Add(() => fail(new(CallFailure.BadRequest, "The call's name or id is malformed.")));
        else
            Answer(call, account, null, answer =>
            {
                if (answer.Kind == EnvelopeKind.Answer)
                    reply(WebReply.JsonText(answer.Payload));
                else
                    fail(RecordJson.Read<CallFailure>(answer.Payload));
            });
    }

    /// <param name="afterSearch">Takes the handler's place in the second turn of a <see cref="Search"/>.</param>
    void Answer(Envelope call, string? account, Connection? source, Action<Envelope> reply, Func<Caller, object>? afterSearch = null)
    {
        if (account is not null && afterSearch is null && !allowances.Take(account))
        {
            leaving.Add(() => reply(call.Failure(Exhausted)));
            if (source is not null)
                Dismiss(source.Peer);
            return;
        }

        payer = account;
        var kept = server.Feature<KeptAnswers>();
        string? json = null, done = null;

        void Work()
        {
            if (account is not null && (done = kept.Find(account, call)) is not null)
            {
                json = WithStanding(done, server.Player(account), call.Name);
                return;
            }

            server.Turn.Source = source;
            var player = account is null ? null : server.Player(account);
            if (player is not null && afterSearch is null)
                server.Raise(new Calling(player, call.Name));
            var answer = afterSearch is null ? server.Calls.Run(call, player) : afterSearch(player!);
            if (answer is Search search)
                server.WhenKept(() =>
                    leaving.Add(() => Find(search, account!, call.Name, next => Answer(call, account, source, reply, next),
                        failure => reply(call.Failure(failure)))));
            else if (call.Kind == EnvelopeKind.Call)
                json = WithStanding(done = Completed(answer, player, call.Name), player, call.Name);
        }

        void Seal()
        {
            if (account is not null && done is not null && parts.Database.HasWritten)
                kept.Keep(account, call, done);
        }

        var error = TakeTurn(call.Name, Work, Seal, answer: () =>
        {
            if (json is not null)
                reply(call.Answer(json));
        });
        if (error is not null)
            leaving.Add(() =>
                reply(error is Refusal refusal ? call.Answer(RecordJson.WriteSet(refusal.ToAnswer())) : call.Failure(FailureOf(error))));
    }

    /// <summary>The handler's answer with the changes of the balances that it caused, and what features add.</summary>
    string Completed(object? answer, Caller? player, string name)
    {
        var json = answer is null ? "{}" : RecordJson.WriteSet(answer);
        if (player is null || json[0] != '{')
            return json;
        var answered = new CallAnswered(player, name);
        server.Raise(answered);
        if (player.TransactionDelta() is { } delta)
            answered.Parts["transactionDelta"] = delta;
        return answered.Parts.Count == 0 ? json : Joined(json, RecordJson.WriteSet(answered.Parts));
    }

    string WithStanding(string done, Caller? player, string name) =>
        player is not null && server.Setup.Standings.GetValueOrDefault(name) is { } tell
            ? Joined(done, RecordJson.WriteSet(tell(player)))
            : done;

    /// <summary>One JSON object with the entries of both.</summary>
    static string Joined(string one, string other) => $"{one[..^1]}{(one.Length > 2 && other.Length > 2 ? "," : "")}{other[1..]}";

    void Find(Search search, string account, string name, Action<Func<Caller, object>> found, Action<CallFailure> fail)
    {
        void Read(Func<Database> open)
        {
            var start = parts.Clock.GetTimestamp();
            try
            {
                var database = open();
                using var own = database == parts.Database ? null : database;
                var next = search.Run(database);
                var taken = parts.Clock.GetElapsedTime(start);
                Post(account, name, () =>
                {
                    allowances.Charge(account, costs.Judge($"The search of {name}", taken));
                    found(next);
                }, fail);
            }
            catch (Exception error)
            {
                parts.Log.Error("A search broke", error);
                Post(account, name, () => leaving.Add(() => fail(Broken)), fail);
            }
        }

        // A database in memory has only the one connection.
        if (parts.Database.Path is not { } path)
            Read(() => parts.Database);
        else
            searches.Add(account, name, () => Read(() => DatabaseFile.OpenForReading(path)), fail);
    }

    /// <summary>A web request until its reply: it has turns, and between them work that would hold up the loop.</summary>
    sealed class OpenRequest(ServerCore core, string address, Action<WebReply> reply)
    {
        public void Reply(WebReply answer) => reply(answer.With("Date", core.Now.ToString("R")));

        public void Fail(CallFailure failure) => Reply(WebReply.Json(failure, failure.status));

        public void Take(Func<SlowReply> turn)
        {
            SlowReply answer = null!;
            if (core.TakeTurn(Visit, () => answer = turn(), answer: () => Go(answer)) is { } error)
                core.leaving.Add(() => Fail(FailureOf(error)));
        }

        void Go(SlowReply answer)
        {
            if (answer.Ready is { } ready)
                Reply(ready);
            else if (core.parts.Database.Path is null)
                Work(answer);
            else
                (answer.IsExpected ? core.expectedWork : core.webWork)
                    .Add(address, Visit, () => Work(answer), _ => core.Post(address, Visit, () => Take(answer.Busy!), Fail));
        }

        void Work(SlowReply answer)
        {
            try
            {
                var next = answer.Work!();
                core.Post(address, Visit, () => Take(next), Fail);
            }
            catch (Exception error)
            {
                core.parts.Log.Error("A web request's work broke", error);
                Fail(Broken);
            }
        }
    }
}
