namespace Harbinet.Server;

/// <summary>
/// An account's JSON records as one turn sees them: each is read when first asked for, and written back if it has changed.
/// </summary>
sealed class Records(Database database, string account)
{
    readonly Dictionary<Type, (object Record, string AsRead)> held = [];

    public T Get<T>() where T : class, new()
    {
        if (held.TryGetValue(typeof(T), out var known))
            return (T)known.Record;
        var json = database.First<string>($"select json from records where account = {account} and kind = {typeof(T).Name}");
        var record = json is null ? new T() : RecordJson.Read<T>(json);
        held[typeof(T)] = (record, json ?? RecordJson.WriteSet(record));
        return record;
    }

    /// <summary>Puts a record in the place of the former one.</summary>
    public T Renew<T>(T record) where T : class, new()
    {
        _ = Get<T>();
        held[typeof(T)] = held[typeof(T)] with { Record = record };
        return record;
    }

    public void Save()
    {
        foreach (var (type, (record, asRead)) in held)
            if (record is not IKnowsChange { HasChanged: false } && RecordJson.WriteSet(record) is var json && json != asRead)
                database.Execute(
                    $"insert into records values({account}, {type.Name}, {json}) on conflict do update set json = excluded.json");
    }
}

/// <summary>
/// A record that knows whether it has changed: one that many turns read for a hundred players isn't written out to find that out.
/// </summary>
interface IKnowsChange
{
    bool HasChanged { get; }
}
