"""Packs pictures into one PNG with a TextureAtlas XML beside it. Pictures keep their names; empty edges are cut off.
atlas.py NAME OUTDIR SIZE PICTURE...: none larger than SIZE; 0 leaves them as they are"""
import os, sys
from PIL import Image
def atlas(items, name, W=1024, out='.', colours=0, outlined=False):
    """items: {name: (image, frame box, full size[, more attributes])}; shelf packing, tallest first; PNG and TextureAtlas XML.
    outlined: the game draws and touches each picture only where it shows something"""
    x=y=1; row=0; pos={}; seen={}
    for n,(im,*_) in sorted(items.items(), key=lambda t:(-t[1][0].height,t[0])):
        first=seen.setdefault((im.size,im.tobytes()),n)   # One picture with two names takes one place.
        if first!=n: pos[n]=pos[first]; continue
        if x+im.width+2>W: x=1; y+=row+2; row=0
        pos[n]=(x,y); x+=im.width+2; row=max(row,im.height)
    page=Image.new('RGBA',(W,y+row+1)); L=[f'<TextureAtlas imagePath="{name}.png"'+' outlined="true"'*outlined+'>']
    for n in sorted(items):
        im,bb,full,*more=items[n]; page.paste(im,pos[n]); more=''.join(f' {k}="{v}"' for m in more for k,v in m.items())
        L.append(f'  <SubTexture name="{n}" x="{pos[n][0]}" y="{pos[n][1]}" width="{im.width}" height="{im.height}" frameX="{-bb[0]}" frameY="{-bb[1]}" frameWidth="{full[0]}" frameHeight="{full[1]}"{more}/>')
    if colours: page.quantize(colours,method=Image.Quantize.FASTOCTREE,dither=Image.Dither.FLOYDSTEINBERG).save(f'{out}/{name}.png',optimize=True)
    else: page.save(f'{out}/{name}.png',optimize=True)
    open(f'{out}/{name}.xml','w').write('\n'.join(L+['</TextureAtlas>',''])); return page.size
def trimmed(path, size):
    im=Image.open(path).convert('RGBA')
    if size and max(im.size)>size: im=im.resize([round(s*size/max(im.size)) for s in im.size],Image.LANCZOS)
    bb=im.getchannel('A').getbbox(); return im.crop(bb), bb, im.size
if __name__=='__main__':
    name,out,size,*pictures=sys.argv[1:]
    print(name,atlas({os.path.basename(p)[:-4]:trimmed(p,int(size)) for p in pictures},name,1024,out),len(pictures),'pictures')
