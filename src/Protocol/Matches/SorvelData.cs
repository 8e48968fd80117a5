using System.Text;

namespace Harbinet.Protocol.Matches;

/// <summary>The payload of a match message: values by position. A getter gives nothing unless the value has exactly its type.</summary>
public interface ISorvelData
{
    /// <summary>The message id. A message that is built here gets one when it is first asked for; a received one may have none.</summary>
    string UUID { get; }

    int? GetInt(int index);
    long? GetLong(int index);
    float? GetFloat(int index);
    double? GetDouble(int index);
    string? GetString(int index);
    ISorvelData GetData(int index);
    ISorvelData SetInt(int index, int value);
    ISorvelData SetLong(int index, long value);
    ISorvelData SetFloat(int index, float value);
    ISorvelData SetDouble(int index, double value);
    ISorvelData SetString(int index, string? value);
    ISorvelData SetData(int index, ISorvelData value);
    byte[] Serialize();
}

/// <summary>Travels as a JSON array of the positions, followed by the message id if there is one.</summary>
public sealed class SorvelData : ISorvelData
{
    const int LastPosition = 128;

    readonly List<object?> rawData;
    string? uuid;

    public SorvelData() => rawData = [];

    public SorvelData(byte[] bytes) : this(Encoding.UTF8.GetString(bytes)) { }

    public SorvelData(string text) : this(PayloadText.Read(text)) { }

    /// <summary>A last element that looks like a GUID is the message id, whatever its sender meant.</summary>
    public SorvelData(List<object?> values)
    {
        rawData = values;
        uuid = "";
        if (values is not [.., string last] || !Guid.TryParse(last, out var id))
            return;
        uuid = id.ToString();
        values.RemoveAt(values.Count - 1);
    }

    /// <summary>An empty payload with the same message id, if the received one has any.</summary>
    public static SorvelData Answering(SorvelData received) => new() { uuid = received.uuid };

    public IReadOnlyList<object?> RawData => rawData;

    public string UUID => uuid ??= Guid.NewGuid().ToString();

    public int? GetInt(int index) => At(index) as int?;

    public long? GetLong(int index) => At(index) as long?;

    public float? GetFloat(int index) => At(index) as float?;

    public double? GetDouble(int index) => At(index) as double?;

    public string? GetString(int index) => At(index) as string;

    public ISorvelData GetData(int index) =>
        At(index) is Dictionary<string, object?> nested && nested.GetValueOrDefault(nameof(RawData)) is List<object?> values
            ? new SorvelData([.. values])
            : throw new InvalidOperationException($"Position {index} of {this} holds no received payload.");

    public ISorvelData SetInt(int index, int value) => Set(index, value);

    public ISorvelData SetLong(int index, long value) => Set(index, value);

    public ISorvelData SetFloat(int index, float value) => Set(index, value);

    public ISorvelData SetDouble(int index, double value) => Set(index, value);

    public ISorvelData SetString(int index, string? value) => Set(index, value);

    public ISorvelData SetData(int index, ISorvelData value) => Set(index, value);

    public byte[] Serialize() => Encoding.UTF8.GetBytes(ToString());

    public override string ToString() => PayloadText.Write(string.IsNullOrEmpty(uuid) ? rawData : rawData.Append(uuid));

    object? At(int index) => index < rawData.Count ? rawData[index] : null;

    SorvelData Set(int index, object? value)
    {
        if (index > LastPosition)
            throw new ArgumentException($"Index cannot be higher then 128 (Size:{index}", nameof(index));
        while (rawData.Count <= index)
            rawData.Add("");
        rawData[index] = value;
        return this;
    }
}
