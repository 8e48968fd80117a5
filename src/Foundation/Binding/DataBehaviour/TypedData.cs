/*
 * Fixes BaseData to one value type each, starting at null, 0 and false.
 */
namespace DataBehaviour;

public class StringData : BaseData<string>;

public class IntData : BaseData<int>;

public class BoolData : BaseData<bool>;
