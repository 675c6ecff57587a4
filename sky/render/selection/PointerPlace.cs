using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Where the arrow stands that points out of the screen. All lengths are in points.</summary>
public static class PointerPlace
{
    /// <summary>The lower left corner of the arrow, where the way to the object leaves the screen.</summary>
    /// <param name="direction">Of the object on the screen, y up. One exactly behind the viewer has none: the arrow stands below.</param>
    /// <param name="margins">What stays free at the edges.</param>
    public static Vector2 AtEdge(Vector2 direction, Vector2 screen, Vector2 size, Insets margins)
    {
        var (d, middle) = (direction, screen / 2);
        if (d == Vector2.Zero)
            d = -Vector2.UnitY;
        var (right, left) = (middle.X - (size.X / 2) - margins.Right, -(middle.X - (size.X / 2) - margins.Left));
        var (top, bottom) = (middle.Y - (size.Y / 2) - margins.Top, -(middle.Y - (size.Y / 2) - margins.Bottom));
        if (d.X > 0 && d.X * bottom < d.Y * right && d.Y * right < d.X * top)
            return new(screen.X - margins.Right - size.X, middle.Y + (d.Y * right / d.X) - (size.Y / 2));
        if (d.X < 0 && d.X * top < d.Y * left && d.Y * left < d.X * bottom)
            return new(margins.Left, middle.Y + (d.Y * left / d.X) - (size.Y / 2));
        return d.Y > 0
            ? new(middle.X + (d.X * top / d.Y) - (size.X / 2), screen.Y - margins.Top - size.Y)
            : new(middle.X + (d.X * bottom / d.Y) - (size.X / 2), margins.Bottom);
    }

    /// <summary>The corner of the icon's cell in its picture.</summary>
    public static (int Left, int Top) IconCell(SkyObject obj, IObjects? objects) => obj switch
    {
        _ when obj.IsEqualTo(objects?.Sun) => (0, 0),
        _ when obj.IsEqualTo(objects?.Moon) => (20, 0),
        { Type: SkyObjectType.Planet, Id: BodyId.Saturn } => (60, 0),
        SolarObject { IsMoon: true } => (80, 0),
        { Type: SkyObjectType.Planet } => (40, 0),
        { Type: SkyObjectType.Star } => (100, 0),
        Constellation { IsAsterism: true } => (20, 20),
        { Type: SkyObjectType.Constellation } => (0, 20),
        { Type: SkyObjectType.Comet } => (40, 20),
        { Type: SkyObjectType.Asteroid } => (60, 20),
        { Type: SkyObjectType.Dwarf } => (80, 20),
        { Type: SkyObjectType.Satellite } => (100, 20),
        DeepSpaceObject { GlobalObjectType: DeepSpaceObject.GlobalType.Nebula } => (20, 40),
        DeepSpaceObject { GlobalObjectType: DeepSpaceObject.GlobalType.Galaxy } => (0, 40),
        DeepSpaceObject => (40, 40),
        { Type: SkyObjectType.MeteorShower } => (76, 60),
        _ => (40, 20),
    };

}
