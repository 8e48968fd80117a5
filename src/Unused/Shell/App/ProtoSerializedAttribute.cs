namespace Zivazo;

/// <summary>Tells a scene editor which message a field's bytes hold. The running game takes no notice.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ProtoSerializedAttribute(Type target) : Attribute
{
    public Type Target => target;
}
