using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

/// <summary>Orders declarations by kind alone: any four of a kind stands above any sequence.</summary>
public sealed class DeclarationTypeComparer : IComparer<Declaration>
{
    public static readonly DeclarationType[] Order = [DeclarationType.Sequence, DeclarationType.Carre];

    public int Compare(Declaration? x, Declaration? y)
    {
        if (x is null)
            return y is null ? 0 : -1;
        if (y is null)
            return 1;
        return x.DeclarationType == y.DeclarationType ? 0 : Position(x).CompareTo(Position(y));
    }

    static int Position(Declaration declaration) => Array.IndexOf(Order, declaration.DeclarationType.Flatten());
}
