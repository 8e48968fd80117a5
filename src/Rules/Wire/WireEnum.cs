using Google.Protobuf;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>An enumeration by its numbers. A number that names no member is refused both ways.</summary>
static class WireEnum<TEnum> where TEnum : struct, Enum
{
    static readonly Dictionary<int, TEnum> members = Enum.GetValues<TEnum>().ToDictionary(member => Convert.ToInt32(member));

    public static int ToNumber(TEnum value)
    {
        var number = Convert.ToInt32(value);
        return members.ContainsKey(number) ? number : throw new WireFormatException($"{number} can't be written as a {typeof(TEnum).Name}");
    }

    public static TEnum FromNumber(int number) =>
        members.TryGetValue(number, out var member) ? member : throw new WireFormatException($"{number} isn't a {typeof(TEnum).Name}");
}

/// <summary>An enumeration on its own: a message with the value in field 1.</summary>
sealed class EnumMessage<TEnum> : Message where TEnum : struct, Enum
{
    sealed class Holder
    {
        public TEnum Value { get; set; }
    }

    static readonly Message<Holder> message = new Message<Holder>(() => new())
        .AlwaysEnum(1, holder => holder.Value, (holder, value) => holder.Value = value);

    public override void Write(object value, CodedOutputStream output) => message.Write(new Holder { Value = (TEnum)value }, output);

    public override object Read(object? into, CodedInputStream input) => ((Holder)message.Read(null, input)).Value;
}
