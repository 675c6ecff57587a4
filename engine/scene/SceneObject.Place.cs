using System.Numerics;

namespace Ostrel;

// Where the object stands. Places in the world are worked out at the first question after a change.
public sealed partial class SceneObject
{
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4 _localToWorld;
    private Quaternion _rotation;

    // While an object is marked, all below it are too: that keeps marking cheap.
    private bool _hasMoved = true;

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (_localPosition == value)
                return;
            _localPosition = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value)
                return;
            _localRotation = value;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value)
                return;
            _localScale = value;
            MarkMoved();
        }
    }

    public Vector3 Position
    {
        get
        {
            if (_parent == null)
                return _localPosition;
            RefreshPlace();
            return new(_localToWorld[0, 3], _localToWorld[1, 3], _localToWorld[2, 3]);
        }
        set => LocalPosition = _parent?.ToLocal(value) ?? value;
    }

    public Quaternion Rotation
    {
        get
        {
            RefreshPlace();
            return _rotation;
        }
        set => LocalRotation = _parent == null ? value : Quaternion.Conjugate(_parent.Rotation) * value;
    }

    /// <summary>The scales of all objects above it multiplied; right where no turned object is scaled unevenly.</summary>
    public Vector3 WorldScale => _parent == null ? _localScale : _parent.WorldScale * _localScale;

    public Matrix4 LocalToWorld
    {
        get
        {
            RefreshPlace();
            return _localToWorld;
        }
    }

    public Vector3 ToWorld(Vector3 point)
    {
        RefreshPlace();
        return _localToWorld.Point(point);
    }

    /// <summary>In a direction that is scaled to nothing the result is 0.</summary>
    public Vector3 ToLocal(Vector3 point)
    {
        var inParent = _parent?.ToLocal(point) ?? point;
        return Divide(Vector3.Transform(inParent - _localPosition, Quaternion.Conjugate(_localRotation)), _localScale);
    }

    /// <summary>Turns a direction, without scale.</summary>
    public Vector3 DirectionToWorld(Vector3 direction) => Vector3.Transform(direction, Rotation);

    /// <summary>Turns a direction, without scale.</summary>
    public Vector3 DirectionToLocal(Vector3 direction) => Vector3.Transform(direction, Quaternion.Conjugate(Rotation));

    private static Vector3 Divide(Vector3 a, Vector3 b) => new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);

    private void MarkMoved()
    {
        if (_hasMoved)
            return;
        _hasMoved = true;
        for (var i = 0; i < _children.Count; i++)
            _children[i].MarkMoved();
    }

    private void RefreshPlace()
    {
        if (!_hasMoved)
            return;
        var local = Matrix4.Place(_localPosition, _localRotation, _localScale);
        if (_parent == null)
        {
            _localToWorld = local;
            _rotation = _localRotation;
        }
        else
        {
            _parent.RefreshPlace();
            _localToWorld = _parent._localToWorld * local;
            _rotation = _parent._rotation * _localRotation;
        }

        _hasMoved = false;
    }
}
