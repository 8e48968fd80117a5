/*
 * Keeps the server's schedules as parsed objects and finds them by id, by feature or by activity.
 * Each delivery of data replaces the whole list, which is empty until the first one arrives. Apart
 * from the lookup by id, queries filter and sort that list afresh, and those for active schedules
 * then test one instant.
 */
namespace Zivazo;

/// <summary>The schedules that the server has defined. Lists come in the order in which they become playable.</summary>
public sealed class ExternalSchedulesDataGetter()
    : BaseRunTimeTypedDataGetter<ExternalSchedulesContainer>(ExternalSchedulesContainer.Module)
{
    public IReadOnlyList<ExternalSchedule> Schedules { get; private set; } = [];

    public ExternalSchedule? GetById(string id) => Schedules.FirstOrDefault(schedule => schedule.Id == id);

    public IReadOnlyList<ExternalSchedule> GetByFeatureId(string featureId) => Sorted(schedule => schedule.FeatureId == featureId);

    public IReadOnlyList<ExternalSchedule> GetByFeatureItem(string featureId, string featureItem) =>
        Sorted(schedule => schedule.FeatureId == featureId && schedule.FeatureItem == featureItem);

    /// <param name="instant">Now, when left out.</param>
    public IReadOnlyList<ExternalSchedule> GetActive(DateTime instant = default) => Active(Sorted(_ => true), instant);

    public IReadOnlyList<ExternalSchedule> GetActiveByFeatureId(string featureId, DateTime instant = default) =>
        Active(GetByFeatureId(featureId), instant);

    public IReadOnlyList<ExternalSchedule> GetActiveByFeatureItem(string featureId, string featureItem, DateTime instant = default) =>
        Active(GetByFeatureItem(featureId, featureItem), instant);

    /// <summary>
    /// The new list is built in full before it is assigned, so a record that fails to parse throws
    /// and leaves the previous schedules in place.
    /// </summary>
    protected override void OnDataReceived(ExternalSchedulesContainer data) =>
        Schedules = [.. data.schedules.Select(record => new ExternalSchedule(record))];

    ExternalSchedule[] Sorted(Func<ExternalSchedule, bool> filter) =>
        [.. Schedules.Where(filter).OrderBy(schedule => schedule.Playability.From)];

    static ExternalSchedule[] Active(IEnumerable<ExternalSchedule> schedules, DateTime instant)
    {
        // The clock is read once, so that the same moment decides for the whole list.
        var at = instant == default ? ServiceLocator.NowProvider.UtcNow : instant;
        return [.. schedules.Where(schedule => schedule.IsActive(at))];
    }
}
