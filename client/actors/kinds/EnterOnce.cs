namespace Client;

/// <summary>A place that acts on those who come in, not on those who were there from the beginning.</summary>
internal sealed class EnterOnce
{
    private bool _isFirst = true;
    private bool _wasBornInside;

    /// <returns>Whether the place acts now.</returns>
    public bool Check(bool inside)
    {
        if (_isFirst)
        {
            _isFirst = false;
            _wasBornInside = inside;
            return false;
        }
        if (_wasBornInside)
        {
            _wasBornInside = inside;
            return false;
        }
        return inside;
    }
}
