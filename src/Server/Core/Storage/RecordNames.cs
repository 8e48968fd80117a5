using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Harbinet.Server;

/// <summary>
/// The classes that players' records are kept in. Each is stored under its bare name, so two of one name would write over each
/// other. Nothing lists them: they are found where <see cref="Caller.Record{T}"/> is called.
/// </summary>
static class RecordNames
{
    static readonly ConcurrentDictionary<Assembly, Type[]> Known = new();

    public static Type[] In(Assembly assembly) => Known.GetOrAdd(assembly, static assembly => [.. Find(assembly).Distinct()]);

    /// <exception cref="ServerStartException">Two of them have the same name.</exception>
    public static void Check(IEnumerable<Type> records)
    {
        if (records.Distinct().GroupBy(static type => type.Name).FirstOrDefault(static same => same.Count() > 1)?.ToArray()
            is [var one, var other, ..])
            throw new ServerStartException($"{one} and {other} would share one record of each player: rename the newer.");
    }

    static unsafe MetadataReader MetadataOf(Assembly assembly) =>
        assembly.TryGetRawMetadata(out var start, out var length)
            ? new(start, length)
            : throw new InvalidOperationException($"{assembly} can't be read.");

    static IEnumerable<Type> Find(Assembly assembly)
    {
        var metadata = MetadataOf(assembly);
        for (var row = 1; row <= metadata.GetTableRowCount(TableIndex.MethodSpec); row++)
        {
            var call = metadata.GetMethodSpecification(MetadataTokens.MethodSpecificationHandle(row));
            if (NameOf(call.Method) != nameof(Caller.Record))
                continue;
            var arguments = metadata.GetBlobReader(call.Signature);
            if (arguments.ReadSignatureHeader().Kind == SignatureKind.MethodSpecification && arguments.ReadCompressedInteger() == 1
                && arguments.ReadSignatureTypeCode() == SignatureTypeCode.TypeHandle)
                yield return assembly.ManifestModule.ResolveType(MetadataTokens.GetToken(arguments.ReadTypeHandle()));
        }

        string NameOf(EntityHandle method) => metadata.GetString(method.Kind == HandleKind.MethodDefinition
            ? metadata.GetMethodDefinition((MethodDefinitionHandle)method).Name
            : metadata.GetMemberReference((MemberReferenceHandle)method).Name);
    }
}
