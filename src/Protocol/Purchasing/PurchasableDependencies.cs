using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Sorvel.Offers;

public enum DependencyCondition { AtLeastN, ExactlyN, AtMostN, All }

/// <summary>What must have been bought of its container before a purchasable can be: the steps of an offer.</summary>
public sealed class PurchasableDependencies
{
    public DependentPurchasable[] dependencies = [];

    /// <summary>How many of the dependencies must hold.</summary>
    public DependencyCondition satisfiedDependencies;

    public int n;

    public bool IsSatisfied(ContainerInstance container)
    {
        var holding = dependencies.Count(dependency => dependency.IsSatisfied(container));
        return Holds(satisfiedDependencies, holding, n, holding == dependencies.Length);
    }

    /// <summary>Whether the rule makes sense for this purchasable: it names only others of the container.</summary>
    public bool IsDisplayable(ContainerInstance container, PurchasableInstance purchasable)
    {
        var own = Array.IndexOf(container.Purchasables, purchasable);
        return dependencies.All(other =>
            other.targetIndex >= 0 && other.targetIndex != own && other.targetIndex < container.Purchasables.Length);
    }

    internal static bool Holds(DependencyCondition condition, int count, int n, bool isAll) => condition switch
    {
        DependencyCondition.AtLeastN => count >= n,
        DependencyCondition.ExactlyN => count == n,
        DependencyCondition.AtMostN => count <= n,
        DependencyCondition.All => isAll,
        _ => false,
    };
}

/// <summary>How often another purchasable of the container must have been bought.</summary>
public struct DependentPurchasable
{
    public int targetIndex;
    public DependencyCondition targetPurchased;
    public int n;

    public readonly bool IsSatisfied(ContainerInstance container)
    {
        var target = container.Purchasables[targetIndex];
        return PurchasableDependencies.Holds(targetPurchased, target.limit - target.remaining, n, target.remaining == 0);
    }
}
