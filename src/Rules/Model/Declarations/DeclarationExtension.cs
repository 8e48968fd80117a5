using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

public static class DeclarationExtension
{
    /// <summary>The kind of a declaration: <see cref="DeclarationType.Sequence"/> or <see cref="DeclarationType.Carre"/>.</summary>
    public static DeclarationType Flatten(this DeclarationType type) => type switch
    {
        DeclarationType.Sequence or DeclarationType.Third or DeclarationType.Fourth or DeclarationType.Fifth => DeclarationType.Sequence,
        DeclarationType.Carre or DeclarationType.FourOfAKind or DeclarationType.FourOfNines or DeclarationType.FourOfJacks =>
            DeclarationType.Carre,
        _ => throw new ArgumentOutOfRangeException(null, $"invalid DeclarationType {type}"),
    };
}
