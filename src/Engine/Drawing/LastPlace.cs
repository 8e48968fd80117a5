using System.Numerics;

namespace Harbinet.Engine;

/// <summary>Where an object was last drawn. What stands still lies exactly on pixels, what moves glides between them.</summary>
struct LastPlace
{
    Matrix3x2 matrix;
    int frame;
    bool still;

    public bool IsStill(in Matrix3x2 now)
    {
        if (FrameRenderer.IsCapturing)
            return true;
        // Several cameras or passes may draw the same object in one frame; the first answer holds.
        if (frame == FrameRenderer.Frame)
            return still;
        still = frame == 0 || matrix == now;
        (matrix, frame) = (now, FrameRenderer.Frame);
        if (!still)
            FrameRenderer.IsMoving = true;
        return still;
    }
}
