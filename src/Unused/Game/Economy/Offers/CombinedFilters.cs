using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Sorvel.Offers;

/// <summary>One filter after the other.</summary>
public sealed class ScriptableCombinedFilter : ScriptableOffersFilter
{
    public ScriptableOffersFilter[] filters = [];

    public override IEnumerable<ContainerInstance> ApplyFilter(IEnumerable<ContainerInstance> containers) =>
        filters.Aggregate(containers, (left, filter) => filter.ApplyFilter(left));
}

/// <summary>One filter after the other, components among them. What is no filter is passed over.</summary>
public sealed class SceneCombinedFilter : Component, IOffersFilter
{
    public object[] filters = [];

    public IEnumerable<ContainerInstance> ApplyFilter(IEnumerable<ContainerInstance> containers) =>
        filters.OfType<IOffersFilter>().Aggregate(containers, (left, filter) => filter.ApplyFilter(left));
}
