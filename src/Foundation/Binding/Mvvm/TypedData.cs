namespace Harbinet.MVVM;

public class StringData : BaseData<string>;

public class BoolData : BaseData<bool>;

public class IntData : BaseData<int>;
