using System.Numerics;

namespace Harbinet.MVVM;

public class StringData : BaseData<string>;

public class BoolData : BaseData<bool>;

public class LongData : BaseData<long>;

public class IntData : BaseData<int>;

public class Vector2Data : BaseData<Vector2>;

public class Vector3Data : BaseData<Vector3>;

public class DateTimeData : BaseData<DateTime>;

/// <summary>What a button or a timer calls.</summary>
public class EngineActionData : BaseData<Action>;
