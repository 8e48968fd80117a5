namespace Harbinet.MVVM;

public class LongData : BaseData<long>;

public class Vector2Data : BaseData<Vector2>;

public class Vector3Data : BaseData<Vector3>;

public class DateTimeData : BaseData<DateTime>;

/// <summary>What a button or a timer calls.</summary>
public class EngineActionData : BaseData<Action>;
