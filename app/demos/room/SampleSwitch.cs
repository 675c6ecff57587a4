namespace Ostrel;

/// <summary>A setting of a sample: a button that says whether it is on.</summary>
internal static class SampleSwitch
{
    public static void AddSwitch(this SampleRoom room, string title, bool isOn, Action<bool> change)
    {
        ButtonDisabled? button = null;
        button = room.AddButton("", () =>
        {
            isOn = !isOn;
            ShowState();
            change(isOn);
        });
        button.SceneObject.Name = title;
        ShowState();

        void ShowState() => button!.SetTitle($"{title}: {(isOn ? "on" : "off")}");
    }
}
