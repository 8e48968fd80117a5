using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Sorvel.Offers;

/// <summary>Chooses the offers of a place, in the order in which it shows them.</summary>
public interface IOffersFilter
{
    IEnumerable<ContainerInstance> ApplyFilter(IEnumerable<ContainerInstance> containers);
}

/// <summary>A filter that belongs to no scene.</summary>
public abstract class ScriptableOffersFilter : IOffersFilter
{
    public abstract IEnumerable<ContainerInstance> ApplyFilter(IEnumerable<ContainerInstance> containers);
}

/// <summary>The offers with one of some tags, the highest priority first.</summary>
public sealed class TagBasedOfferFilter : ScriptableOffersFilter
{
    /// <summary>0 keeps all.</summary>
    public int maxOffers;

    public bool allowEmptyTags;
    public string[] allowedTags = [];

    public IReadOnlySet<string> AllowedTags => field ??= allowedTags.ToHashSet();

    public override IEnumerable<ContainerInstance> ApplyFilter(IEnumerable<ContainerInstance> containers) => containers
        .Where(allowEmptyTags ? TagFilterAllowEmpty : TagFilter)
        .OrderByDescending(container => container.GetProperties<DefaultOfferData>()?.Priority ?? 0)
        .Take(maxOffers > 0 ? maxOffers : int.MaxValue);

    public ContainerInstance[] FilterOffers(OffersData data) => [.. ApplyFilter(data.offerInstances)];

    public bool TagFilter(ContainerInstance container) => container.Tags.Any(AllowedTags.Contains);

    public bool TagFilterAllowEmpty(ContainerInstance container) => container.Tags.Length == 0 || TagFilter(container);
}
