namespace Harbinet.Engine;

/// <summary>
/// A part of a screen that knows how to build itself under a parent. Screens are written as one expression of
/// elements, children inside parents, so the code has the shape of the picture. Whoever needs a part several times keeps
/// its element, and builds it again for each.
/// </summary>
public delegate SceneObject Element(Transform parent);
