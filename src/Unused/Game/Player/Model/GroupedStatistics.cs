namespace Harbinet.DataModel.Implementation;

public sealed class GroupedStatistics : TimedStatistics<Statistics>;
