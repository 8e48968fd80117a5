using System.Formats.Nrbf;
using System.Runtime.Serialization;
using System.Text;

namespace Harbinet.Backend;

/// <summary>A dictionary of texts in the MS-NRBF format, which the runtime still reads safely but no longer writes.</summary>
static class NrbfTextTable
{
    const string TableClass = "System.Collections.Generic.Dictionary`2[[System.String],[System.String]]";
    const string ComparerClass = "System.Collections.Generic.GenericEqualityComparer`1[[System.String]]";
    const string PairClass = "System.Collections.Generic.KeyValuePair`2[[System.String],[System.String]]";

    const int TableId = 1, ComparerId = 2, PairsId = 3, FirstPairId = -4;

    /// <summary>The kinds of a class's members and of an array's elements.</summary>
    const byte Primitive = 0, Text = 1, SystemClass = 3;

    const byte Int32Type = 8;

    public static void Write(Stream stream, Dictionary<string, string> table)
    {
        using var writer = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true);
        Begin(writer, SerializationRecordType.SerializedStreamHeader, TableId, -1, 1, 0);

        BeginClass(writer, TableId, TableClass, "Version", "Comparer", "HashSize", "KeyValuePairs");
        writer.Write([Primitive, SystemClass, Primitive, SystemClass]);
        writer.Write(Int32Type);
        writer.Write(ComparerClass);
        writer.Write(Int32Type);
        writer.Write(PairClass + "[]");
        writer.Write(table.Count);
        Begin(writer, SerializationRecordType.MemberReference, ComparerId);
        writer.Write(table.Capacity);
        Begin(writer, SerializationRecordType.MemberReference, PairsId);

        BeginClass(writer, ComparerId, ComparerClass);
        WritePairs(writer, table);
        Begin(writer, SerializationRecordType.MessageEnd);
    }

    /// <summary>Makes no object of a class that the file names; it only takes the texts out.</summary>
    public static Dictionary<string, string> Read(Stream stream)
    {
        var pairs =
            NrbfDecoder.DecodeClassRecord(stream, leaveOpen: true).GetArrayRecord("KeyValuePairs") as SZArrayRecord<SerializationRecord>
            ?? throw new SerializationException("The table has no pairs.");
        return pairs.GetArray(allowNulls: false).Cast<ClassRecord>()
            .ToDictionary(static pair => TextOf(pair, "key"), static pair => TextOf(pair, "value"));
    }

    static string TextOf(ClassRecord pair, string member) =>
        pair.GetString(member) ?? throw new SerializationException($"A pair has no {member}.");

    static void WritePairs(BinaryWriter writer, Dictionary<string, string> table)
    {
        const byte singleDimension = 0;
        Begin(writer, SerializationRecordType.BinaryArray, PairsId);
        writer.Write(singleDimension);
        writer.Write(1);
        writer.Write(table.Count);
        writer.Write(SystemClass);
        writer.Write(PairClass);

        // Values have negative ids. The first pair describes its class, and the others point to it.
        var id = -FirstPairId;
        foreach (var (key, value) in table)
        {
            if (-id == FirstPairId)
            {
                BeginClass(writer, FirstPairId, PairClass, "key", "value");
                writer.Write([Text, Text]);
            }
            else
            {
                Begin(writer, SerializationRecordType.ClassWithId, -id, FirstPairId);
            }

            Begin(writer, SerializationRecordType.BinaryObjectString, id + 1);
            writer.Write(key);
            Begin(writer, SerializationRecordType.BinaryObjectString, id + 2);
            writer.Write(value);
            id += 3;
        }
    }

    static void BeginClass(BinaryWriter writer, int id, string name, params ReadOnlySpan<string> members)
    {
        Begin(writer, SerializationRecordType.SystemClassWithMembersAndTypes, id);
        writer.Write(name);
        writer.Write(members.Length);
        foreach (var member in members)
            writer.Write(member);
    }

    static void Begin(BinaryWriter writer, SerializationRecordType record, params ReadOnlySpan<int> numbers)
    {
        writer.Write((byte)record);
        foreach (var number in numbers)
            writer.Write(number);
    }
}
