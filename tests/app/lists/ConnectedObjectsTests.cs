using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class ConnectedObjectsTests
{
    [Fact]
    public void The_panel_comes_back_with_its_tab()
    {
        using var lists = new ListStage();
        lists.Pages.Enabled = false;
        foreach (var other in (string[])["objects", "page", "pages"])
            lists.Pages.SceneObject.Find(other)!.Active = false;
        var objects = ServiceInitializer.Instance<IObjects>()!;
        var orion = objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(one => one.Name == "Ori" || one.Name == "Orion");
        var state = new ConnectedObjectsViewState(orion, (lists.Now, true), NavigationSource.Item);
        var panel = Open();
        Assert.Equal("Orion", panel.Comment!.Text);
        Assert.True(panel.ObjectsList!.ItemCount(0) > 10);

        var tab = panel.ObjectsList.SortingTab!.Elements["2"];
        lists.Click(tab);
        Assert.Equal("2", state.SortingTab);
        panel.SceneObject.Destroy();

        panel = Open();
        Assert.Equal("2", panel.ObjectsList!.SortingTab!.Selected);

        ConnectedObjectsView Open()
        {
            var made = Resources.Load<Template>("Templates/Panels/ConnectedObjectsView")!.Create(lists.Pages.SceneObject);
            made.LocalPosition = new(0, 0, -50);
            var view = made.Get<ConnectedObjectsView>()!;
            view.SetState(state, () => { });
            lists.Stage.Step(3);
            return view;
        }
    }
}
