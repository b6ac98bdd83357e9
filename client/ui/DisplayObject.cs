/*
 * Holds a scene object in a field; setParent only calls NotBuilt.Note.
 */
using Engine;

namespace Client;

[NotBuilt]
public class DisplayObject
{
    public SceneObject? content;

    [NotBuilt] public virtual void setParent(SceneObject? p, int enabletType) => NotBuilt.Note();
}
