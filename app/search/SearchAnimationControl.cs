namespace Ostrel.NoctovaPro;

/// <summary>One part of the search, with whatever of it changes between the layouts.</summary>
public sealed class SearchAnimationControl(params SearchAnimationParam[] parameters)
{
    public void UpdateParams()
    {
        foreach (var one in parameters)
            one.UpdateParam();
    }

    public bool HasRoomChanged()
    {
        foreach (var one in parameters)
            if (one.HasRoomChanged())
                return true;
        return false;
    }

    public void StartAnimation()
    {
        foreach (var one in parameters)
            one.StartAnimation();
    }

    public void Animate(float progress, SearchTabControlState prevState, SearchTabControlState nextState)
    {
        foreach (var one in parameters)
            one.Animate(progress, prevState, nextState);
    }

    public void FinishAnimation(SearchTabControlState state)
    {
        foreach (var one in parameters)
            one.FinishAnimation(state);
    }
}
