// The value holders of engine types; those of plain types are in the foundation library.
namespace Harbinet.MVVM
{
    public class ColorData : BaseData<Color>;

    public class SpriteData : BaseData<Sprite>;
}

namespace DataBehaviour
{
    public class ColorData : BaseData<Color>;
}
