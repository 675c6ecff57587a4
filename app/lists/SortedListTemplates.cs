namespace Ostrel.NoctovaPro;

/// <summary>Lists of objects and events, ready to be filled.</summary>
public static class SortedListTemplates
{
    /// <summary>A list that fills its parent, with its tabs, header and row templates set.</summary>
    public static T AddSortedList<T>(this SceneObject parent, Action<T>? before = null) where T : SortBaseList, new() => parent.AddFilling("list", before);
}
