using System.Text.Json;

namespace Harbinet.Analytics;

/// <summary>A context that ends in an open list of counters. Unlike other contexts it is filled in place.</summary>
public abstract record CounterListContext<TSelf> : AnalyticsContext where TSelf : CounterListContext<TSelf>
{
    public sealed class Map
    {
        public string key = "";
        public long value;
    }

    public List<Map> _map = [];

    protected CounterListContext(string version) : base(version, ofThisGame: true) { }

    protected CounterListContext(CounterListContext<TSelf> original) : base(original) => _map = [.. original._map];

    /// <summary>A counter that is set again moves to the end of the list.</summary>
    public virtual TSelf With(string name, long value)
    {
        _map.RemoveAll(entry => entry.key == name);
        _map.Add(new Map { key = name, value = value });
        return (TSelf)this;
    }

    public TSelf With(params IEnumerable<(string name, long value)> values)
    {
        foreach (var (name, value) in values)
            With(name, value);
        return (TSelf)this;
    }

    protected override void WriteTail(Utf8JsonWriter json)
    {
        json.WriteStartArray(nameof(_map));
        foreach (var entry in _map)
        {
            json.WriteStartObject();
            json.WriteString(nameof(entry.key), entry.key);
            json.WriteNumber(nameof(entry.value), entry.value);
            json.WriteEndObject();
        }

        json.WriteEndArray();
        base.WriteTail(json);
        json.WriteStartObject("_meta");
        json.WriteBoolean("vertical", true);
        json.WriteEndObject();
    }
}
