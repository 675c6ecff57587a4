namespace Ostrel;

/// <summary>What was pressed by keyboard. In a list that has made its rows anew since, it is the same part of the same row.</summary>
internal sealed class KeyboardStop
{
    private readonly Control _control;
    private readonly string _name;
    private readonly ListControl? _list;
    private readonly object? _row;

    public KeyboardStop(Control control)
    {
        (_control, _name) = (control, control.SceneObject.Name);
        for (var at = control; at != null && _list == null; at = at.Parent)
            if (at.Parent is ListControl list)
                (_list, _row) = (list, list.SubjectOf(at));
    }

    public bool Is(Control? control) => control == _control;
    public bool IsOn(Control screen) => KeyboardFocus.IsOn(_control, screen) || KeyboardFocus.IsOn(_list, screen);

    /// <summary>Null while it isn't among those.</summary>
    public Control? Among(List<Control> all)
    {
        if (all.Contains(_control))
            return _control;
        if (_row == null || !_list.IsAlive() || _list!.FindRow(_row) is not { } row)
            return null;
        foreach (var control in all)
            if (control.SceneObject.Name == _name && MouseManager.IsWithin(control.SceneObject, row.SceneObject))
                return control;
        return null;
    }
}
