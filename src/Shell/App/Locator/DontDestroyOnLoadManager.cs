namespace Zivazo;

/// <summary>Keeps objects while scenes come and go, and remembers them for the restart, which destroys them all.</summary>
public static class DontDestroyOnLoadManager
{
    static readonly List<SceneObject> _ddolObjects = [];

    static DontDestroyOnLoadManager() => World.Emptied += _ddolObjects.Clear;

    public static void DontDestroyOnLoad(SceneObject kept)
    {
        SceneManager.KeepAcrossScenes(kept);
        // Flying gains come and go by the hundred.
        _ddolObjects.RemoveAll(static former => former.IsDestroyed);
        _ddolObjects.Add(kept);
    }

    /// <summary>The youngest first, and before the call returns: none of them gets another turn in this frame.</summary>
    public static void DestroyAll()
    {
        Log.Info("DontDestroyOnLoadManager DestroyAll() ");
        // What goes may bring others on its way out.
        while (_ddolObjects is [.., var youngest])
        {
            _ddolObjects.RemoveAt(_ddolObjects.Count - 1);
            if (youngest.IsDestroyed)
                continue;
            Log.Info("DontDestroyOnLoadManager destroy " + youngest.Name);
            EngineObject.DestroyImmediate(youngest);
        }
    }

    public static int Count() => _ddolObjects.Count;
}
