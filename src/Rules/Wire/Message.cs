using Google.Protobuf;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>How one type is written and read. A message has no length of its own: whoever nests it writes that.</summary>
abstract class Message
{
    /// <summary>The types that this message carries under the name of their base.</summary>
    public virtual IEnumerable<Type> Subtypes => [];

    public abstract void Write(object value, CodedOutputStream output);

    /// <summary>Reads to the end of the input, into the given object or a new one.</summary>
    public abstract object Read(object? into, CodedInputStream input);

    public void WriteNested(int number, object value, CodedOutputStream output)
    {
        var body = new MemoryStream();
        using (var nested = new CodedOutputStream(body, leaveOpen: true))
            Write(value, nested);
        output.WriteTag(number, WireFormat.WireType.LengthDelimited);
        output.WriteBytes(UnsafeByteOperations.UnsafeWrap(body.GetBuffer().AsMemory(0, (int)body.Length)));
    }

    public object ReadNested(object? into, CodedInputStream input) => Read(into, input.ReadBytes().CreateCodedInput());

    /// <summary>Reads the fields one by one; what <paramref name="read"/> doesn't know is skipped.</summary>
    protected static void ReadFields(CodedInputStream input, Func<int, WireFormat.WireType, bool> read)
    {
        while (input.ReadTag() is var tag and not 0)
        {
            var type = WireFormat.GetTagWireType(tag);
            // The runtime passes over the two types that don't exist as if they were empty.
            if (type > WireFormat.WireType.Fixed32)
                throw new WireFormatException($"No field has the wire type {(int)type}");
            if (!read(WireFormat.GetTagFieldNumber(tag), type))
                input.SkipLastField();
        }
    }
}

/// <summary>
/// A message made of plain fields. Each line of the table that builds it says how a field is written and read;
/// the fields are written in the table's order.
/// </summary>
sealed class Message<T>(Func<T> create) : Message where T : class
{
    delegate void Reader(T value, WireFormat.WireType type, CodedInputStream input);

    readonly List<Action<T, CodedOutputStream>> writers = [];
    readonly Dictionary<int, Reader> readers = [];

    public override void Write(object value, CodedOutputStream output)
    {
        foreach (var write in writers)
            write((T)value, output);
    }

    public override object Read(object? into, CodedInputStream input)
    {
        var value = (T?)into ?? create();
        ReadFields(input, (number, type) =>
        {
            if (!readers.TryGetValue(number, out var read))
                return false;
            read(value, type, input);
            return true;
        });
        return value;
    }

    /// <summary>An integer, left out when it is 0.</summary>
    public Message<T> Int(int number, Func<T, int> get, Action<T, int> set) =>
        Varint(number, value => get(value), set, isAlwaysWritten: false);

    /// <summary>An integer that is written also when it is 0.</summary>
    public Message<T> AlwaysInt(int number, Func<T, int> get, Action<T, int> set) =>
        Varint(number, value => get(value), set, isAlwaysWritten: true);

    /// <summary>An integer that the value may not have; any that it has is written.</summary>
    public Message<T> OptionalInt(int number, Func<T, int?> get, Action<T, int> set) => Varint(number, get, set, isAlwaysWritten: true);

    public Message<T> Bool(int number, Func<T, bool> get, Action<T, bool> set) =>
        Int(number, value => get(value) ? 1 : 0, (value, read) => set(value, read != 0));

    public Message<T> AlwaysBool(int number, Func<T, bool> get, Action<T, bool> set) =>
        AlwaysInt(number, value => get(value) ? 1 : 0, (value, read) => set(value, read != 0));

    public Message<T> Enum<TEnum>(int number, Func<T, TEnum> get, Action<T, TEnum> set) where TEnum : struct, Enum =>
        Int(number, value => WireEnum<TEnum>.ToNumber(get(value)), (value, read) => set(value, WireEnum<TEnum>.FromNumber(read)));

    public Message<T> AlwaysEnum<TEnum>(int number, Func<T, TEnum> get, Action<T, TEnum> set) where TEnum : struct, Enum =>
        AlwaysInt(number, value => WireEnum<TEnum>.ToNumber(get(value)), (value, read) => set(value, WireEnum<TEnum>.FromNumber(read)));

    Message<T> Varint(int number, Func<T, int?> get, Action<T, int> set, bool isAlwaysWritten) => Field(
        number,
        (value, output) =>
        {
            if (get(value) is { } written && (written != 0 || isAlwaysWritten))
                WriteInt(number, written, output);
        },
        (value, type, input) =>
        {
            Require(WireFormat.WireType.Varint, type, number);
            set(value, input.ReadInt32());
        });

    /// <summary>A list of integers: written one by one, read also in the packed form.</summary>
    public Message<T> Ints(int number, Func<T, int[]> get, Action<T, int[]> set) => Field(
        number,
        (value, output) =>
        {
            foreach (var item in get(value))
                WriteInt(number, item, output);
        },
        (value, type, input) =>
        {
            if (type == WireFormat.WireType.Varint)
            {
                set(value, [.. get(value), input.ReadInt32()]);
                return;
            }
            Require(WireFormat.WireType.LengthDelimited, type, number);
            var packed = input.ReadBytes().CreateCodedInput();
            var items = get(value).ToList();
            while (!packed.IsAtEnd)
                items.Add(packed.ReadInt32());
            set(value, [.. items]);
        });

    /// <summary>
    /// A message inside this one, left out when absent. Without <paramref name="set"/> the field repeats an
    /// object that the value already holds: it is read into that object and never makes a new one.
    /// </summary>
    public Message<T> Nested<TItem>(int number, Message message, Func<T, TItem?> get, Action<T, TItem>? set = null)
        where TItem : class =>
        Field(
            number,
            (value, output) =>
            {
                if (get(value) is { } item)
                    message.WriteNested(number, item, output);
            },
            (value, type, input) =>
            {
                Require(WireFormat.WireType.LengthDelimited, type, number);
                var existing = get(value);
                if (existing is null && set is null)
                    input.SkipLastField();
                else if (message.ReadNested(existing, input) is TItem item)
                    set?.Invoke(value, item);
                else
                    throw new WireFormatException($"Field {number} of a {typeof(T).Name} must hold a {typeof(TItem).Name}");
            });

    public Message<T> Repeated<TItem>(int number, Message message, Func<T, IEnumerable<TItem>?> get, Action<T, TItem> add)
        where TItem : class =>
        Field(
            number,
            (value, output) =>
            {
                foreach (var item in get(value) ?? [])
                    message.WriteNested(number, item, output);
            },
            (value, type, input) =>
            {
                Require(WireFormat.WireType.LengthDelimited, type, number);
                add(value, (TItem)message.ReadNested(null, input));
            });

    Message<T> Field(int number, Action<T, CodedOutputStream> write, Reader read)
    {
        writers.Add(write);
        readers.Add(number, read);
        return this;
    }

    static void WriteInt(int number, int value, CodedOutputStream output)
    {
        output.WriteTag(number, WireFormat.WireType.Varint);
        output.WriteInt32(value);
    }

    static void Require(WireFormat.WireType expected, WireFormat.WireType type, int number)
    {
        if (type != expected)
            throw new WireFormatException($"Field {number} of a {typeof(T).Name} has the wire type {type}, expected {expected}");
    }
}
