namespace DataBehaviour;

public class LongData : BaseData<long>;

public class FloatData : BaseData<float>;

public class DoubleData : BaseData<double>;

public class Vector2Data : BaseData<Vector2>;

public class Vector3Data : BaseData<Vector3>;

public class Vector4Data : BaseData<Vector4>;

public class CharacterData : BaseData<char>;
